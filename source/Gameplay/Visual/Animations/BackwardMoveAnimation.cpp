#include "Gameplay/Visual/Animations/BackwardMoveAnimation.h"

using namespace Core;

void BackwardMoveAnimation::Fields(FieldList& f)
{
    AnimationHandler::Fields(f);
    f("_duration", _duration);
}

Task<> BackwardMoveAnimation::Play(GridView& grid, std::shared_ptr<BackwardMoveChange> change)
{
    auto playing = change->MarkPlaying();
    SetAnimationChanged(grid);
    if (!change->Swaps) co_return;
    for (size_t i = 0; i < change->Swaps->size(); ++i) co_await Exchange(grid, change, (*change->Swaps)[i]);
}

Task<> BackwardMoveAnimation::Exchange(GridView& grid, std::shared_ptr<BackwardMoveChange> change, SwapData swap) const
{
    // Above may be nothing at all, or a piece that is still to appear.
    while (!swap.To.Id.IsNone() && !grid.GetPiece(swap.To) && WillPieceToBeCreating(grid, swap.To, {})) co_await NextFrame(change->CancellationToken());
    PieceViewHandle from = grid.GetPiece(swap.From), to = grid.GetPiece(swap.To);
    SetAnimationChanged(grid);
    Task<> up = Glide(from, grid.GetWorldPosition(*swap.To.Index, PieceLayer::Middleground), _duration, {}, change->CancellationToken());
    Task<> down = Glide(to, grid.GetWorldPosition(*swap.From.Index, PieceLayer::Middleground), _duration, {}, change->CancellationToken());
    SetAnimationChanged(grid, _duration);
    co_await All(up, down);
    change->CancellationToken().ThrowIfCancelled();

    grid.GetCell(swap.From).RemovePiece(from);
    grid.GetCell(swap.To).RemovePiece(to);
    if (from) grid.GetCell(swap.To).AddPiece(from);
    if (to) grid.GetCell(swap.From).AddPiece(to);
}
