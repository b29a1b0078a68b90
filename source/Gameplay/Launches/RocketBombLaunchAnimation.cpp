#include "Gameplay/Launches/RocketBombLaunchAnimation.h"
#include "Gameplay/Pieces/IIngameSoundManager.h"

using namespace Core;

FreeRocketsLaunchAnimation::Rockets RocketBombLaunchAnimation::CreateRocketsData(
    const GridView& grid, Vector2Int centre) const
{
    Rockets rockets;
    for (int aside : {0, 1, -1}) rockets.push_back({PieceId::RocketVertical, centre + Vector2Int{aside, 0}});
    for (int aside : {0, 1, -1}) rockets.push_back({PieceId::RocketHorizontal, centre + Vector2Int{0, aside}});
    std::erase_if(rockets, [&](const RocketData& rocket) { return !grid.IsValid(rocket.Index); });
    return rockets;
}

// The flight time of every rocket is measured along its column, whichever way it flies.
double RocketBombLaunchAnimation::GetLaunchDelay(const GridView& grid, const Rockets& rockets) const
{
    double longest = 0;
    for (const RocketData& rocket : rockets) longest = std::max(longest, GetColumnTime(grid, rocket.Index));
    return longest;
}

void RocketBombLaunchAnimation::Announce() const
{
    React(CharacterAnimation::BombRocket);
    if (auto* sounds = Find<IIngameSoundManager>()) sounds->PlaySound(SoundType::RocketLaunch);
}
