#include "Gameplay/Visual/Changes/LaunchAnimation.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/Visual/Changes/StruckPiece.h"
#include "Gameplay/Visual/PieceAnimationHandler.h"

using namespace Core;

Task<> LaunchAnimation::Play(GridView& grid, std::shared_ptr<LaunchChange> launch)
{
    InState launching(_states, GameStates::BoosterLaunch);
    auto beside = std::make_shared<Tasks>();
    co_await PlayBeside(grid, Show(grid, launch, beside), beside);
}

Task<> LaunchAnimation::Show(GridView& grid, std::shared_ptr<LaunchChange> launch, std::shared_ptr<Tasks> beside) const
{
    const PiecePointer& pointer = launch->BoosterPiece;
    // The board model never reverts a move itself, only its consequences; these wait as long as their tree plays.
    auto isWanted = [&] {
        return launch->Parent ? !launch->CancellationToken().IsCancelled()
                              : std::ranges::find(grid.PlayingTree(), launch) != grid.PlayingTree().end();
    };
    auto isMissed = [&] { return NeverComes(grid, *launch, pointer); };
    auto isReady = [&] {
        return grid.IsValid(pointer, true) && !grid.IsShuffledBefore(*launch, pointer.Id) &&
               !IsClosedByOthers(grid, *launch);
    };
    while (isWanted() && !isMissed() && !isReady()) co_await NextFrame(grid.Life());
    if (!isWanted()) throw Cancelled{};
    if (isMissed())  // the piece will never get there, but others may be struck all the same
    {
        (void)launch->MarkPlaying();
        co_return co_await PlayInParallel(grid, launch->SubChanges());
    }

    PieceViewHandle booster = grid.RemovePiece(pointer, false);
    for (auto* own : booster->Owner().All<PieceAnimationHandler<LaunchChange>>())
        if (own->IsPrimary())
        {
            Task<> play = own->Play(grid, launch);
            co_await play.Ended();
            co_await PlayInParallel(grid, launch->SubChanges());  // what it had no part for
            co_return co_await play;
        }
    {
        auto playing = launch->MarkPlaying();
        co_await Default(grid, booster, launch, beside);
    }
    co_await PlayInParallel(grid, launch->SubChanges());
}

Task<> LaunchAnimation::Default(
    GridView& grid, PieceViewHandle booster, std::shared_ptr<LaunchChange> launch, std::shared_ptr<Tasks> beside) const
{
    beside->push_back(DestroyBooster(grid, booster, launch));
    SetAnimationChanged(grid);
    Task<> all = PlayInParallel(grid, launch->SubChanges());
    co_await all.Ended();
    if (all.Status() == TaskStatus::Failed) Log::Exception(all.Error(), "launching " + booster.ToString());
}

Task<> LaunchAnimation::DestroyBooster(
    GridView& grid, PieceViewHandle booster, std::shared_ptr<LaunchChange> launch) const
{
    if (!booster) co_return;
    ApplyGoalChange(*launch, booster);
    if (_vibration) _vibration->Vibrate(VibrationReason::BoosterLaunch);
    if (auto* controller = booster->AnimationController())
        co_await controller->Play(PieceAnimation::Destroy, launch->CancellationToken());
    if (launch->CancellationToken().IsCancelled()) co_return;
    if (booster) grid.DestroyPiece(booster);
    if (launch->PieceToCreate) grid.CreatePiece(*launch->PieceToCreate, false);
}
