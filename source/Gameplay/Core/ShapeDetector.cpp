#include "Gameplay/Core/ShapeDetector.h"

namespace Core
{
namespace
{
PieceData* FindAt(const MatchingPieces& group, Vector2Int coord)
{
    for (PieceData* piece : group.Pieces)
        if (piece->Coord == coord) return piece;
    return nullptr;
}
}  // namespace

ShapeDetector::Shape ShapeDetector::DetectShape(const MatchingPieces& group)
{
    for (const ShapeRecipe& recipe : _itemsData.ShapeRecipes)
    {
        if (group.SelectedPiece)
        {
            if (Shape shape = CheckPieceForRecipe(*group.SelectedPiece, group, recipe)) return shape;
            continue;
        }
        for (PieceData* anchor : group.Pieces)
        {
            Shape shape = CheckPieceForRecipe(*anchor, group, recipe);
            if (!shape) continue;
            shape->SelectedPiece = nullptr;
            return shape;
        }
    }
    return {};
}

ShapeDetector::Shape ShapeDetector::CheckPieceForRecipe(PieceData& anchor, const MatchingPieces& group, const ShapeRecipe& recipe)
{
    if (group.Pieces.size() < recipe.Coordinates.size()) return {};
    for (Vector2Int offset : recipe.Coordinates)
        if (!FindAt(group, anchor.Coord + offset)) return {};

    Shape shape = _shapes.Take();
    shape->SelectedPiece = &anchor;
    shape->ShapeType = recipe.Type;
    for (Vector2Int offset : recipe.Coordinates) shape->Pieces.push_back(FindAt(group, anchor.Coord + offset));
    shape->Pieces.push_back(&anchor);
    return shape;
}
}  // namespace Core
