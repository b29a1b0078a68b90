#pragma once
#include "Gameplay/Launches/PieceLaunchAnimationHandler.h"
#include "Gameplay/Launches/TargetHold.h"

// A great blast: the wave spreads while the board already fills up behind it.
// The player cannot touch what it will hit.
class BlastLaunchAnimation : public PieceLaunchAnimationHandler
{
public:
    void Fields(FieldList& f) override;

protected:
    virtual int* Count() const = 0;  // of the launches of its kind that are under way
    virtual Vector2 GetCentre(const GridView& grid, const Core::LaunchChange& launch) const = 0;  // cells
    virtual Task<> GetReady(GridView&, LaunchPointer, PieceViewHandle) const { return {}; }
    Task<> Launch(
        GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside) override;

private:
    float _speed = 12;  // cells a second
    AssetRef<AudioPlayer> _launchSFX;
};
