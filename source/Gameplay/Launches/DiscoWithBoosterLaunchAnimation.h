#pragma once
#include "Gameplay/Launches/DiscoLaser.h"
#include "Gameplay/Launches/PieceLaunchAnimationHandler.h"

// A disco turns every piece that its beams reach into a booster, and then sets them off one after another. Its
// template has a DiscoLaser for the beams.
class DiscoWithBoosterLaunchAnimation : public PieceLaunchAnimationHandler
{
public:
    void Fields(FieldList& f) override;

protected:
    Task<> Launch(
        GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside) override;

private:
    Task<> Convert(GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> conversions,
        std::shared_ptr<Tasks> beside) const;
    Task<> ConvertOne(GridView& grid, LaunchPointer launch, DiscoLaser::DestroyPointer target) const;

    float _delayBetweenLaser = 0.1f;  // seconds
    AssetRef<AudioPlayer> _launchSFX;
};
