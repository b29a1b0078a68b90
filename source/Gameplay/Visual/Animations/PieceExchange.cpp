#include "Gameplay/Visual/Animations/PieceExchange.h"

using namespace Core;

static bool IsReady(const GridView& grid, const PiecePointer& pointer)
{
    const CellView& cell = grid.GetCell(pointer);
    PieceViewHandle piece = grid.GetPiece(pointer);
    if (cell.IsMiddleReserved() || (piece && (piece->Coord() != cell.Coord || piece->IsMovingByFill))) return false;
    PieceViewHandle there = cell.Middle();
    return !there || there == piece;
}

Task<PieceExchange> PieceExchange::Begin(GridView& grid, std::shared_ptr<Change> change, SwapData swap)
{
    while (!IsReady(grid, swap.From) || !IsReady(grid, swap.To)) co_await NextFrame(change->CancellationToken());
    PieceExchange exchange;
    exchange._from = *swap.From.Index;
    exchange._to = *swap.To.Index;
    exchange._atFrom = grid.GetCell(swap.From).ReserveMiddleSlot();
    exchange._atTo = grid.GetCell(swap.To).ReserveMiddleSlot();
    exchange.From = grid.GetPiece(swap.From);
    exchange.To = grid.GetPiece(swap.To);
    exchange.FromPosition = grid.GetWorldPosition(exchange._from, PieceLayer::Middleground);
    exchange.ToPosition = grid.GetWorldPosition(exchange._to, PieceLayer::Middleground);
    co_return exchange;
}

void PieceExchange::Complete(const GridView& grid, std::optional<PieceLayer> ofBoosters)
{
    CellView *from = grid.GetCell(_from), *to = grid.GetCell(_to);
    if (!from || !to) return;
    from->RemovePiece(From);
    to->RemovePiece(To);
    _atFrom.Release();
    _atTo.Release();
    auto layerOf = [&](const PieceViewHandle& piece) { return piece->Type() == PieceType::Booster ? ofBoosters : std::nullopt; };
    if (From) to->AddPiece(From, layerOf(From));
    if (To) from->AddPiece(To, layerOf(To));
}
