#include "Gameplay/Visual/Animations/StruckPiece.h"

using namespace Core;

Task<PieceViewHandle> WaitForArrival(GridView& grid, std::shared_ptr<Change> change, PiecePointer piece)
{
    while (!grid.GetPiece(piece))
    {
        if (AnimationHandler::IsCutOff(grid, *change, piece)) co_return PieceViewHandle();
        co_await NextFrame(change->CancellationToken());
    }
    PieceViewHandle view = grid.GetPiece(piece);
    auto isOnItsWay = [&] { return piece.Index && view->Coord() != *piece.Index && view->Coord().Y <= piece.Index->Y; };
    while (view && isOnItsWay())
    {
        if (AnimationHandler::IsCutOff(grid, *change, piece)) co_return PieceViewHandle();
        co_await NextFrame(change->CancellationToken());
    }
    if (!view) co_return PieceViewHandle();
    for (; view->IsMovingByFill; view.ThrowIfNull()) co_await NextFrame(change->CancellationToken());
    change->CancellationToken().ThrowIfCancelled();
    co_return view;
}

static bool CanBeCovered(PieceLayer layer)
{
    using enum PieceLayer;
    return layer == Background || layer == Middleground || layer == ParentBottom || layer == ParentMiddle;
}

Task<> WaitForUncovered(GridView& grid, std::shared_ptr<Change> change, PieceViewHandle piece)
{
    if (!CanBeCovered(piece->Layer())) co_return;
    auto isCovered = [&] { CellView* cell = grid.GetCell(piece->Coord()); return cell && cell->Top(); };
    if (!isCovered()) co_return;
    while (isCovered()) co_await NextFrame(change->CancellationToken());
    grid.SetAnimationChanged(0.5);
    co_await Delay(0.5, change->CancellationToken());
    piece.ThrowIfNull();
}
