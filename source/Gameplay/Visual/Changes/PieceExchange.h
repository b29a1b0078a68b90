#pragma once
#include "Gameplay/Visual/GridView.h"

// Two pieces that change places. Either side may be empty. Their cells are kept for them all the while.
class PieceExchange
{
public:
    // The cells go from one exchange to the next in the order in which they joined the line for them.
    struct Line
    {
        Line(const GridView& grid, const Core::SwapData& swap)
            : From(grid.GetCell(swap.From).JoinLine()), To(grid.GetCell(swap.To).JoinLine())
        {}
        CellView::Turn From, To;
    };

    // Waits until both lie where the change expects them, at rest, and nobody else is in their cells or on the way
    // there: earlier moves may still play.
    static Task<PieceExchange> Begin(
        GridView& grid, std::shared_ptr<Core::Change> change, Core::SwapData swap, Line line);

    PieceViewHandle From, To;
    Vector3 FromPosition, ToPosition;

    // The cells now hold each other's pieces. With the layer, boosters go there.
    void Complete(const GridView& grid, std::optional<Core::PieceLayer> ofBoosters = {});

private:
    Vector2Int _from, _to;
    CellView::Reservation _atFrom, _atTo;
};
