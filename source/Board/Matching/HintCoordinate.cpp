/*
 * Takes the coordinates out of a shape's pieces, so that a hint holds cells and no pointers to
 * pieces.
 */
#include "Board/Matching/HintCoordinate.h"

namespace Core
{
HintCoordinate::HintCoordinate(Vector2Int pieceToMove, const DetectedShape& shape, HintType type, PieceId result)
    : ShapeType(shape.ShapeType), Type(type), PieceToMove(pieceToMove), Result(result)
{
    for (const PieceData* piece : shape.Pieces)
        if (piece->Coord != pieceToMove) Coordinates.push_back(piece->Coord);
    Coordinates.push_back(pieceToMove + shape.SwapDirection);
}
}  // namespace Core
