#include "Gameplay/Core/ShapeDetector.h"
#include <algorithm>
#include <array>

namespace Core
{
namespace
{
// Where the pieces of a group lie, a bit each. Most recipes are ruled out by one or two of them.
class Plane
{
public:
    explicit Plane(const MatchingPieces& group)
    {
        for (const PieceData* piece : group.Pieces) _columns[size_t(piece->Coord.X)] |= 1u << piece->Coord.Y;
    }

    bool Fits(const ShapeRecipe& recipe, Vector2Int anchor) const
    {
        for (Vector2Int offset : recipe.Coordinates)
            if (!Has(anchor + offset)) return false;
        return true;
    }

private:
    bool Has(Vector2Int at) const { return unsigned(at.X) < _columns.size() && unsigned(at.Y) < 32 && _columns[size_t(at.X)] >> at.Y & 1; }

    std::array<unsigned, 32> _columns{};
};

PieceData* FindAt(const MatchingPieces& group, Vector2Int coord)
{
    return *std::ranges::find(group.Pieces, coord, &PieceData::Coord);
}
}  // namespace

ShapeDetector::Shape ShapeDetector::DetectShape(const MatchingPieces& group)
{
    Plane plane(group);
    for (const ShapeRecipe& recipe : _itemsData.ShapeRecipes)
    {
        if (group.Pieces.size() < recipe.Coordinates.size()) continue;
        if (group.SelectedPiece)
        {
            if (plane.Fits(recipe, group.SelectedPiece->Coord)) return MakeShape(*group.SelectedPiece, group, recipe);
            continue;
        }
        for (PieceData* anchor : group.Pieces)
        {
            if (!plane.Fits(recipe, anchor->Coord)) continue;
            Shape shape = MakeShape(*anchor, group, recipe);
            shape->SelectedPiece = nullptr;
            return shape;
        }
    }
    return {};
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
