#pragma once
#include "Gameplay/Launches/FreeRocketsLaunchAnimation.h"

// Two rockets: one along the row, one along the column.
class RocketRocketLaunchAnimation : public FreeRocketsLaunchAnimation
{
protected:
    Rockets CreateRocketsData(const GridView& grid, Vector2Int centre) const override;
    double GetLaunchDelay(const GridView& grid, const Rockets& rockets) const override;
    Task<> GetReady(GridView& grid, LaunchPointer launch) const override { return WaitForAffectedPieces(grid, launch); }
};
