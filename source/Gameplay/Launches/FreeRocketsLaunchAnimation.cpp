#include "Gameplay/Launches/FreeRocketsLaunchAnimation.h"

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
