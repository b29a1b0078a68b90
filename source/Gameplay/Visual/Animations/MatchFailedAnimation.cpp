#include "Gameplay/Visual/Animations/MatchFailedAnimation.h"

using namespace Core;

void MatchFailedAnimation::Fields(FieldList& f)
{
    AnimationHandler::Fields(f);
    f("_moveSFX", _moveSFX);
}

Task<> MatchFailedAnimation::Play(GridView& grid, std::shared_ptr<MatchFailedChange> move)
{
    auto beside = std::make_shared<Tasks>();
    return PlayBeside(grid, Show(grid, move, beside), beside);
}

Task<> MatchFailedAnimation::Show(
    GridView& grid, std::shared_ptr<MatchFailedChange> move, std::shared_ptr<Tasks> beside) const
{
    co_await WaitForPiecesToBeReady(grid, {move->From(), move->To()}, move);
    beside->push_back(PlayInParallel(grid, move->SubChanges()));
    auto playing = move->MarkPlaying();
    SetAnimationChanged(grid);
    PieceViewHandle from = grid.GetPiece(move->From()), to = grid.GetPiece(move->To());
    if (!from || !to) co_return;
    Vector3 fromPosition = grid.GetWorldPosition(from->Coord(), PieceLayer::Middleground);
    Vector3 toPosition = grid.GetWorldPosition(to->Coord(), PieceLayer::Middleground);
    for (PieceViewHandle* piece : {&from, &to})  // one that falls is left to the fill
        if ((*piece)->IsMovingByFill) *piece = {};
    Animate(from, PieceAnimation::MatchFailed, move->CancellationToken());
    Animate(to, PieceAnimation::MatchFailed, move->CancellationToken());
    PlayForget(_moveSFX);
    for (bool isBack : {false, true})
    {
        Task<> first = Glide(from, isBack ? fromPosition : toPosition, TotalTime / 2, {}, move->CancellationToken());
        Task<> second = Glide(to, isBack ? toPosition : fromPosition, TotalTime / 2, {}, move->CancellationToken());
        co_await WaitForTask(grid, All(first, second), grid.Life());
    }
}
