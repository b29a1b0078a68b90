#include "Gameplay/Launches/RocketLaunchAnimation.h"

using namespace Core;

Task<> RocketLaunchAnimation::Launch(
    GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside)
{
    const Vector2Int centre = CentreOf(*launch);
    const FrameLoop& loop = Owner().Loop();
    auto playing = launch->MarkPlaying();
    co_await WaitForAffectedPieces(grid, launch);
    FreezeLine(grid, *launch);
    beside->push_back(PlayFills(grid, *launch));

    grid.SetAnimationChanged();
    if (_rocketSFX) _rocketSFX->PlayForget();
    co_await WaitForAnimation(grid, booster, *launch, PieceAnimation::PreLaunch);
    AnimationHandler::Animate(booster, PieceAnimation::Launch, launch->CancellationToken());
    ApplyCoinTarget(grid, *launch, booster);

    const double start = loop.Time(), flight = FliesAlongRow() ? GetRowTime(grid, centre) : GetColumnTime(grid, centre);
    grid.SetAnimationChanged(flight);
    Wave::Hits hits = PlayWave(grid, *launch);
    co_await DelayIfAny(flight, launch->CancellationToken());
    UnfreezeCells();
    co_await All(std::move(hits.Struck));
    beside->push_back(Remove(grid, booster, launch, start + _destroyTime));
    co_await All(std::move(hits.Launched));
}

// Also the rockets that a disco makes and those that a propeller carries.
bool RocketLaunchAnimation::FliesAlongRow() const
{
    const PieceTemplate* rules = Rules();
    return rules && rules->Booster && Has(rules->Booster->DamageType, BoosterDamageType::Horizontal);
}

void RocketLaunchAnimation::FreezeLine(const GridView& grid, const LaunchChange& launch)
{
    for (const auto* destroy : launch.GetSubChangesOfType<DestroyChange>(false))
        if (destroy->Piece.Index) FreezeCell(grid.GetCell(*destroy->Piece.Index));
    FreezeCell(grid.GetCell(CentreOf(launch)));
}

Task<> RocketLaunchAnimation::Remove(GridView& grid, PieceViewHandle booster, LaunchPointer launch, double at) const
{
    const double left = at - Owner().Loop().Time();
    grid.SetAnimationChanged(std::max(left, 0.0));
    co_await DelayIfAny(left, grid.Life());
    DestroyBooster(grid, booster, *launch);
}
