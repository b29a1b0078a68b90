#pragma once
#include "Gameplay/Launches/PieceLaunchAnimationHandler.h"

// A disco points at every piece of a colour, one after another, and then takes them all. Nothing falls meanwhile.
// Its template has a DiscoLaser for the beams.
class DiscoLaunchAnimation : public PieceLaunchAnimationHandler
{
public:
    void Fields(FieldList& f) override;

protected:
    Task<> Launch(
        GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside) override;

private:
    Task<> Take(GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside) const;
    static PieceAnimation GetColour(const GridView& grid, const Core::LaunchChange& launch);

    AssetRef<AudioPlayer> _launchSFX, _normalPieceSFX;  // the latter when it has taken a colour
};
