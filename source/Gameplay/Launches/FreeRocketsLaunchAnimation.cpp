#include "Gameplay/Launches/FreeRocketsLaunchAnimation.h"
#include "Gameplay/Pieces/IngameSoundManager.h"

using namespace Core;

Task<> FreeRocketsLaunchAnimation::Launch(
    GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside)
{
    const Vector2Int centre = CentreOf(*launch);
    const FrameLoop& loop = Owner().Loop();
    auto playing = launch->MarkPlaying();
    beside->push_back(PlayFills(grid, *launch));
    co_await GetReady(grid, launch);
    grid.SetAnimationChanged();

    const Rockets data = CreateRocketsData(grid, centre);
    std::vector<PieceViewHandle> rockets;
    for (const RocketData& rocket : data) rockets.push_back(CreateFreeRocket(grid, rocket));
    Announce();
    if (_rocketSFX) _rocketSFX->PlayForget();
    for (const PieceViewHandle& rocket : rockets)
        AnimationHandler::Animate(rocket, PieceAnimation::Launch, launch->CancellationToken());
    DestroyBooster(grid, booster, *launch);  // the booster has become the rockets

    const double start = loop.Time(), flight = GetLaunchDelay(grid, data);
    for (const PieceViewHandle& rocket : rockets)
        beside->push_back(Remove(grid, rocket, start + std::max<double>(_destroyTime, flight)));
    grid.SetAnimationChanged(flight);
    Wave::Hits hits = PlayWave(grid, *launch);
    co_await All(std::move(hits.Struck));
    co_await DelayIfAny(start + flight - loop.Time(), grid.Life());
    co_await All(std::move(hits.Launched));
    grid.SetAnimationChanged();
}

PieceViewHandle FreeRocketsLaunchAnimation::CreateFreeRocket(GridView& grid, const RocketData& rocket) const
{
    PieceViewHandle view = grid.CreatePiece(rocket.RocketType);
    view->IsLaunchFake = true;  // the launch is heard once, not once a rocket
    view->Owner().SetPosition(grid.GetWorldPosition(rocket.Index, PieceLayer::Middleground));
    return view;
}

Task<> FreeRocketsLaunchAnimation::Remove(GridView& grid, PieceViewHandle rocket, double at) const
{
    co_await DelayIfAny(at - Owner().Loop().Time(), grid.Life());
    grid.DestroyPiece(rocket);
}

// ---- two rockets ----

FreeRocketsLaunchAnimation::Rockets RocketRocketLaunchAnimation::CreateRocketsData(
    const GridView&, Vector2Int centre) const
{
    return {{PieceId::RocketHorizontal, centre}, {PieceId::RocketVertical, centre}};
}

double RocketRocketLaunchAnimation::GetLaunchDelay(const GridView& grid, const Rockets& rockets) const
{
    return std::max(GetRowTime(grid, rockets.front().Index), GetColumnTime(grid, rockets.front().Index)) + 0.1;
}

// ---- rocket and bomb ----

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
