#pragma once
#include "Gameplay/Visual/Obstacles/JoinedView.h"

// The outline of one cell of a large piece. It lies on the board and may outlast the piece.
class ShelfView : public JoinedView
{
public:
    Vector2Int Coord;
    bool Destroyed = false;

    void Begin(PieceView& cell);
    Core::PieceInstanceId CellId() const { return _cell.InstanceId; }
    void SetShelfParts(std::span<const Ref<ShelfView>> all);
    void Leave();  // with the timeline of its object

private:
    PieceViewHandle _cell;
};
