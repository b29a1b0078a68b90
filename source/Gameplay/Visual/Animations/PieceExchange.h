#pragma once
#include "Gameplay/Visual/GridView.h"

// Two pieces that change places. Either side may be empty. Their cells are kept for them all the while.
class PieceExchange
{
public:
    // Waits until both lie where the change expects them, at rest, and nobody else is in their cells or on the way
    // there: earlier moves may still play.
    static Task<PieceExchange> Begin(GridView& grid, std::shared_ptr<Core::Change> change, Core::SwapData swap);

    PieceViewHandle From, To;
    Vector3 FromPosition, ToPosition;

    // The cells now hold each other's pieces. With the layer, boosters go there.
    void Complete(const GridView& grid, std::optional<Core::PieceLayer> ofBoosters = {});

private:
    Vector2Int _from, _to;
    CellView::Reservation _atFrom, _atTo;
};
