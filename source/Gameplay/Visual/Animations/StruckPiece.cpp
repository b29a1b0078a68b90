#include "Gameplay/Visual/Animations/StruckPiece.h"

using namespace Core;

Task<PieceViewHandle> WaitForArrival(GridView& grid, std::shared_ptr<Change> change, PiecePointer piece)
{
    while (!grid.GetPiece(piece))
    {
        if (AnimationHandler::NeverComes(grid, *change, piece)) co_return PieceViewHandle();
        co_await NextFrame(change->CancellationToken());
    }
    PieceViewHandle view = grid.GetPiece(piece);
    auto isOnItsWay = [&] { return piece.Index && view->Coord() != *piece.Index && view->Coord().Y <= piece.Index->Y; };
    while (view && isOnItsWay())
    {
        if (AnimationHandler::NeverComes(grid, *change, piece)) co_return PieceViewHandle();
        co_await NextFrame(change->CancellationToken());
    }
    if (!view) co_return PieceViewHandle();
    for (; view->IsMovingByFill; view.ThrowIfNull()) co_await NextFrame(change->CancellationToken());
    change->CancellationToken().ThrowIfCancelled();
    co_return view;
}

bool IsCovered(const GridView& grid, Vector2Int coord, const Change& event)
{
    CellView* cell = grid.GetCell(coord);
    PieceViewHandle top = cell ? cell->Top() : PieceViewHandle();
    if (!top) return false;
    if (top->Rules() && top->Rules()->IsBlocker) return true;
    return std::ranges::any_of(event.SubChanges(), [&](const Change* change) {
        const auto* destroy = As<DestroyChange>(change);
        return destroy && destroy->Piece.Id == top.InstanceId;
    });
}

static bool Destroys(const Change& event, const PieceView& piece)
{
    bool isFound = false;
    event.ForAllSubChanges([&](const Change& change) {
        const auto* destroy = As<DestroyChange>(&change);
        isFound |= destroy &&
                   (destroy->Piece.Id == piece.UniqueId || (piece.Root && destroy->Piece.Id == piece.Root->UniqueId));
    });
    return isFound;
}

bool IsClosedByOthers(const GridView& grid, const Change& event)
{
    return std::ranges::any_of(GetTakenPieces(event), [&](const PiecePointer& piece) {
        CellView* cell = piece.Index ? grid.GetCell(*piece.Index) : nullptr;
        PieceViewHandle top = cell ? cell->Top() : PieceViewHandle();
        return top && top->Rules() && top->Rules()->IsBlocker && !Destroys(event, *top);
    });
}

std::span<const PiecePointer> GetTakenPieces(const Change& event)
{
    if (const auto* merge = As<MergeChange>(&event)) return merge->MergedPieces;
    const auto* match = As<MatchChange>(&event);
    return match && match->DestroyedCells ? std::span<const PiecePointer>(*match->DestroyedCells)
                                          : std::span<const PiecePointer>();
}

static bool CanBeCovered(PieceLayer layer)
{
    using enum PieceLayer;
    return layer == Background || layer == Middleground || layer == ParentBottom || layer == ParentMiddle;
}

Task<> WaitForUncovered(GridView& grid, std::shared_ptr<Change> change, PieceViewHandle piece)
{
    if (!CanBeCovered(piece->Layer())) co_return;
    auto isCovered = [&] { return IsCovered(grid, piece->Coord(), change->Parent ? *change->Parent : *change); };
    if (!isCovered()) co_return;
    while (isCovered()) co_await NextFrame(change->CancellationToken());
    grid.SetAnimationChanged(0.5);
    co_await Delay(0.5, change->CancellationToken());
    piece.ThrowIfNull();
}
