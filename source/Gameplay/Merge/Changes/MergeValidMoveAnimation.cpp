#include "Gameplay/Merge/Changes/MergeValidMoveAnimation.h"

void MergeValidMoveAnimation::Fields(FieldList& f)
{
    AnimationHandler::Fields(f);
    f.FIELDS(_moveSFX);
}

Task<> MergeValidMoveAnimation::Play(GridView& grid, std::shared_ptr<Core::ValidMoveChange> change)
{
    PieceViewHandle piece;
    {
        auto playing = change->MarkPlaying();
        SetAnimationChanged(grid);
        CellView &from = grid.GetCell(change->From()), &to = grid.GetCell(change->To());
        co_await WaitForPieceToBeReady(grid, change->From(), change->CancellationToken());
        // The lock of a tile that has just opened may still be breaking.
        while (to.Middle() || to.IsMiddleReserved() || from.IsMiddleReserved())
            co_await NextFrame(change->CancellationToken());

        piece = grid.RemovePiece(change->From(), true);
        piece->GetVisualParent().SetLocalPosition({});
        piece->Owner().SetPosition(grid.GetWorldPosition(to.Coord, Core::PieceLayer::Middleground));
        grid.SetSortOrder(*piece, to.Coord);
        to.AddPiece(piece);
        PlayForget(_moveSFX);
    }
    co_await PlayInParallel(grid, change->SubChanges());
    Animate(piece, PieceAnimation::Sit);
    SetAnimationChanged(grid);
}
