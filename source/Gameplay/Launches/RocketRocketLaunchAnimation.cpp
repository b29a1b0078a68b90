#include "Gameplay/Launches/RocketRocketLaunchAnimation.h"

using namespace Core;

FreeRocketsLaunchAnimation::Rockets RocketRocketLaunchAnimation::CreateRocketsData(
    const GridView&, Vector2Int centre) const
{
    return {{PieceId::RocketHorizontal, centre}, {PieceId::RocketVertical, centre}};
}

double RocketRocketLaunchAnimation::GetLaunchDelay(const GridView& grid, const Rockets& rockets) const
{
    return std::max(GetRowTime(grid, rockets.front().Index), GetColumnTime(grid, rockets.front().Index)) + 0.1;
}
