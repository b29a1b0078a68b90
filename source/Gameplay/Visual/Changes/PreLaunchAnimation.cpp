#include "Gameplay/Visual/Changes/PreLaunchAnimation.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/Visual/PieceAnimationHandler.h"

using namespace Core;

Task<> PreLaunchAnimation::Play(GridView& grid, std::shared_ptr<PreLaunchChange> change)
{
    while (!grid.GetPiece(change->BoosterPiece)) co_await NextFrame(change->CancellationToken());
    PieceViewHandle booster = grid.GetPiece(change->BoosterPiece);
    SetAnimationChanged(grid);
    std::vector<Ref<PieceAnimationHandler<PreLaunchChange>>> own;
    for (auto* one : booster->Owner().All<PieceAnimationHandler<PreLaunchChange>>())
        if (one->IsPrimary()) own.emplace_back(one);
    for (const auto& one : own) co_await one->Play(grid, change);
    SetAnimationChanged(grid);
    {
        auto playing = change->MarkPlaying();
        if (auto* controller = booster->AnimationController())
            co_await WaitForTask(grid, controller->Play(PieceAnimation::PreLaunch, change->CancellationToken()));
    }
    co_await PlayInParallel(grid, change->SubChanges());
    SetAnimationChanged(grid);
}
