#pragma once
#include "Board/Matching/DetectedShape.h"
#include "Board/Matching/MatchingPieces.h"
#include "Board/Pieces/Catalogues.h"
#include <unordered_map>

namespace Core
{
// Where the pieces of a shape lay in their group.
struct ShapeData
{
    Shapes DetectedShape = Shapes::None;
    std::vector<Vector2Int> Coords;  // from the group's first column and row
};

// Remembers the shapes of groups by the cells that they cover, and so knows a group again anywhere on a board. The game
// finds its shapes without it: ShapeDetector compares whole rows at once.
class CachedRecipes
{
public:
    static constexpr int MaxSize = 8;  // columns and rows that a group may cover

    // False: nobody has told of such a group. True without a shape: it has none.
    bool GetShapeForMatch(const MatchingPieces& group, std::optional<DetectedShape>& shape) const;
    void AddData(const MatchingPieces& group, const DetectedShape* shape);  // null: it has none. The first answer stays

    static Vector2Int GetOffset(const MatchingPieces& group);  // its first column and its first row
    static Vector2Int GetOffset(const ShapeRecipe& recipe);    // of the cell before all others, if there is one
    static std::optional<uint64_t> GetMask(const MatchingPieces& group, Vector2Int offset);  // none for a larger group
    static int GetShift(Vector2Int cell);  // the cell's bit in a mask, or -1

private:
    std::unordered_map<uint64_t, ShapeData> _cache;
};
}  // namespace Core
