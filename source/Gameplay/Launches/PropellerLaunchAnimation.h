#pragma once
#include "Gameplay/Launches/PieceLaunchAnimationHandler.h"

// A propeller that stays where it is and strikes what lies around it: the twin propeller that a level may place.
class PropellerLaunchAnimation : public PieceLaunchAnimationHandler
{
public:
    void Fields(FieldList& f) override;

protected:
    Task<> Launch(
        GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside) override;

private:
    AssetRef<AudioPlayer> _normalPieceSFX;  // once, when a plain piece goes
};
