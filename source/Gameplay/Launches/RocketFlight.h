#pragma once
#include "Gameplay/Launches/PieceLaunchAnimationHandler.h"
#include "Gameplay/Visual/Wave.h"

// What all launches with rockets share. The flight itself is the rockets' own Launch motion; what stands here has to
// agree with it.
class RocketFlight : public PieceLaunchAnimationHandler
{
public:
    void Fields(FieldList& f) override;

protected:
    // To the farther end of the row or the column, not counting holes; seconds.
    double GetRowTime(const GridView& grid, Vector2Int from) const;
    double GetColumnTime(const GridView& grid, Vector2Int from) const;
    Wave::Hits PlayWave(GridView& grid, const Core::LaunchChange& launch) const;

    float _rocketSpeed = 15;     // cells a second
    float _destroyTime = 0.75f;  // seconds after which the rockets are taken off the board
    AssetRef<AudioPlayer> _rocketSFX;
    AssetRef<AudioPlayer> _normalPieceSFX;  // with every plain piece that goes
};
