#include "Gameplay/Launches/PropellerWithBoosterLaunchAnimation.h"

using namespace Core;

Task<> PropellerWithBoosterLaunchAnimation::Launch(
    GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside)
{
    auto playing = launch->MarkPlaying();
    grid.SetAnimationChanged();
    co_await WaitForAnimation(grid, booster, *launch, PieceAnimation::PreLaunch);
    AnimationHandler::Animate(booster, PieceAnimation::Launch, launch->CancellationToken());

    Changes around(launch->SubChanges().begin(), launch->SubChanges().end()), there;
    CancelSource drifting(grid.Life());
    const bool hasTarget = FindTarget(grid, *launch);
    if (hasTarget)
    {
        Drift(booster, drifting.Token()).Forget();
        there = RemoveDestinationChanges(grid, *launch->TargetPiece, around);
    }
    PlayNormalPieceSFX(grid, *launch, _normalPieceSFX);
    // Together: the ground may wait for a cover that goes with it.
    co_await Handlers().PlayInParallel(grid, around, TypeQuery::With(ChangeType::Damage).Or(ChangeType::Destroy));
    beside->push_back(Handlers().PlayInParallel(grid, around, Fills()));
    beside->push_back(Handlers().PlayInParallel(grid, around, TypeQuery::With(ChangeType::Launch)));

    drifting.Cancel();
    if (hasTarget) co_await FlyTo(grid, launch, booster);
    else co_await WaitForAnimation(grid, booster, *launch, PieceAnimation::PostLaunch);
    beside->push_back(PlayDestroy(grid, booster, launch));
    co_await Handlers().PlayInParallel(grid, there);
    grid.SetAnimationChanged();
}
