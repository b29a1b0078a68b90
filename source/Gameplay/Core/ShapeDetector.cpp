#include "Gameplay/Core/ShapeDetector.h"
#include <algorithm>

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

ShapeDetector::ShapeDetector(const ItemsData& itemsData)
{
    for (const ShapeRecipe& recipe : itemsData.ShapeRecipes)
    {
        std::vector<Vector2Int> cells{{0, 0}};
        for (Vector2Int offset : recipe.Coordinates)
            if (std::ranges::find(cells, offset) == cells.end()) cells.push_back(offset);
        _recipes.push_back({recipe, cells.size()});
    }
}

ShapeDetector::Shape ShapeDetector::DetectShape(const MatchingPieces& group)
{
    size_t cells = 0;
    for (const PieceData* piece : group.Pieces)     // one of them may be there twice
    {
        cells += !Has(piece->Coord);
        _rows.at(size_t(piece->Coord.Y)) |= uint64_t(1) << piece->Coord.X;
    }
    Shape shape = DetectCovered(group, cells);
    for (const PieceData* piece : group.Pieces) _rows[size_t(piece->Coord.Y)] = 0;
    return shape;
}

ShapeDetector::Shape ShapeDetector::DetectCovered(const MatchingPieces& group, size_t cells)
{
    for (const auto& [recipe, needed] : _recipes)
    {
        if (needed > cells) continue;
        if (group.SelectedPiece)
        {
            if (Covers(group.SelectedPiece->Coord, recipe)) return MakeShape(*group.SelectedPiece, group, recipe);
            continue;
        }
        for (PieceData* anchor : group.Pieces)
        {
            if (!Covers(anchor->Coord, recipe)) continue;
            Shape shape = MakeShape(*anchor, group, recipe);
            shape->SelectedPiece = nullptr;
            return shape;
        }
    }
    return {};
}

bool ShapeDetector::Covers(Vector2Int anchor, const ShapeRecipe& recipe) const
{
    for (Vector2Int offset : recipe.Coordinates)
        if (!Has(anchor + offset)) return false;
    return true;
}

ShapeDetector::Shape ShapeDetector::MakeShape(PieceData& anchor, const MatchingPieces& group, const ShapeRecipe& recipe)
{
    Shape shape = _shapes.Take();
    shape->SelectedPiece = &anchor;
    shape->ShapeType = recipe.Type;
    for (Vector2Int offset : recipe.Coordinates) shape->Pieces.push_back(FindAt(group, anchor.Coord + offset));
    shape->Pieces.push_back(&anchor);
    return shape;
}
}  // namespace Core
