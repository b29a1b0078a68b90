#pragma once
#include "Board/Matching/DetectedShape.h"

namespace Core
{
enum class HintType : uint8_t {
    MatchPiece,      // a swap that completes a shape
    CombineBooster,  // two boosters side by side
};

// One move that the player could be shown.
struct HintCoordinate
{
    HintCoordinate(Vector2Int pieceToMove, const DetectedShape& shape, HintType type, PieceId result = PieceId::None);

    Shapes ShapeType;  // Two for boosters
    HintType Type;
    Vector2Int PieceToMove;
    std::vector<Vector2Int> Coordinates;  // to highlight: the shape's other pieces, then the cell moved into
    PieceId Result;                       // what the two boosters make
};
}  // namespace Core
