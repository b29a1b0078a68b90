#pragma once
#include "Board/Matching/Shapes.h"
#include "Board/Pieces/PieceData.h"

namespace Core
{
// A group of matched pieces that forms a known shape.
struct DetectedShape
{
    DetectedShape() { Pieces.reserve(8); }  // no recipe is larger

    PieceData* SelectedPiece = nullptr;  // its anchor, when the player's move made it
    Shapes ShapeType = Shapes::None;
    std::vector<PieceData*> Pieces;  // in the order of the recipe, the anchor last
    Vector2Int SwapDirection;        // of a trial swap: the step of the moved piece

    void Clear()
    {
        SelectedPiece = nullptr;
        ShapeType = Shapes::None;
        Pieces.clear();
        SwapDirection = {};
    }
};
}  // namespace Core
