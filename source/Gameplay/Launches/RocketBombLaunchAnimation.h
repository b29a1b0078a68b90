#pragma once
#include "Gameplay/Launches/FreeRocketsLaunchAnimation.h"

// A rocket with a bomb: three along the rows and three along the columns, as far as the board reaches.
class RocketBombLaunchAnimation : public FreeRocketsLaunchAnimation
{
protected:
    Rockets CreateRocketsData(const GridView& grid, Vector2Int centre) const override;
    double GetLaunchDelay(const GridView& grid, const Rockets& rockets) const override;
    void Announce() const override;
};
