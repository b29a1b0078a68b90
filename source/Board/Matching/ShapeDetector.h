#pragma once
#include "Board/Matching/DetectedShape.h"
#include "Board/Matching/MatchingPieces.h"
#include "Board/Pieces/Catalogues.h"
#include "Board/Utility/Recycled.h"
#include <array>

namespace Core
{
// Names the shape of a group of like pieces. The first recipe that fits wins.
class ShapeDetector
{
public:
    using Shape = Recycled<DetectedShape>::Handle;  // null for none

    explicit ShapeDetector(const ItemsData& itemsData);

    // Around the selected piece alone when there is one, else around each piece in turn.
    Shape DetectShape(const MatchingPieces& group);
    Shape NewShape() { return _shapes.Take(); }
    bool NeedsLineOrBlock() const { return _needsLineOrBlock; }

private:
    Shape DetectCovered(const MatchingPieces& group, size_t cells, Vector2Int extent);
    Shape MakeShape(PieceData& anchor, const MatchingPieces& group, const ShapeRecipe& recipe);
    struct Row
    {
        int Y;           // from the anchor
        uint64_t Cells;  // from LeftReach cells left of the anchor on
    };
    struct Recipe
    {
        const ShapeRecipe& Shape;
        size_t Cells;       // that it covers
        Vector2Int Extent;  // from its first to its last column and row
        std::vector<Row> Rows;
    };
    static constexpr int LeftReach = 16;  // boards are narrower
    bool HasLineOrBlock(int firstRow, int lastRow) const;
    bool Covers(Vector2Int anchor, const Recipe& recipe) const;
    bool Has(Vector2Int cell) const
    {
        return unsigned(cell.X) < 64 && unsigned(cell.Y) < _rows.size() && _rows[size_t(cell.Y)] >> cell.X & 1;
    }

    std::vector<Recipe> _recipes;
    std::vector<size_t> _firstWithin;  // by a number of cells: the first recipe that needs no more
    bool _needsLineOrBlock = true;     // every recipe holds one; most groups have neither
    std::array<uint64_t, 64> _rows{};  // the cells of the group at hand, a bit for each
    Recycled<DetectedShape> _shapes;
};
}  // namespace Core
