#include "Gameplay/Visual/Changes/PieceExchange.h"
#include "Gameplay/Visual/AnimationHandler.h"

using namespace Core;

// A piece that is still to come must find its slot free.
static bool CanKeep(const GridView& grid, const Change& change, const PiecePointer& pointer, const CellView::Turn& turn)
{
    if (!turn.HasCome() || grid.IsShuffledBefore(change, pointer.Id)) return false;
    const CellView& cell = grid.GetCell(pointer);
    PieceViewHandle piece = grid.GetPiece(pointer);
    if (piece) return piece->Coord() == cell.Coord;
    return !cell.Middle() && !AnimationHandler::WillPieceToBeCreating(grid, pointer, {});
}

static bool IsReady(const GridView& grid, const PiecePointer& pointer)
{
    PieceViewHandle piece = grid.GetPiece(pointer), there = grid.GetCell(pointer).Middle();
    return !(piece && piece->IsMovingByFill) && (!there || there == piece);
}

static void Keep(const GridView& grid, const Change& change, const PiecePointer& pointer, CellView::Turn& turn,
    CellView::Reservation& kept)
{
    if (kept || !CanKeep(grid, change, pointer, turn)) return;
    kept = grid.GetCell(pointer).ReserveMiddleSlot();
    turn.Leave();
}

// The cells are taken one by one, as soon as that is possible: what falls because of later moves must not get in.
Task<PieceExchange> PieceExchange::Begin(GridView& grid, std::shared_ptr<Change> change, SwapData swap, Line line)
{
    PieceExchange exchange;
    exchange._from = *swap.From.Index;
    exchange._to = *swap.To.Index;
    for (;;)
    {
        Keep(grid, *change, swap.From, line.From, exchange._atFrom);
        Keep(grid, *change, swap.To, line.To, exchange._atTo);
        if (exchange._atFrom && exchange._atTo && IsReady(grid, swap.From) && IsReady(grid, swap.To)) break;
        co_await NextFrame(change->CancellationToken());
    }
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
    auto layerOf = [&](const PieceViewHandle& piece) {
        return piece->Type() == PieceType::Booster ? ofBoosters : std::nullopt;
    };
    if (From) to->AddPiece(From, layerOf(From));
    if (To) from->AddPiece(To, layerOf(To));
}
