/*
 * Compares groups of pieces with shape recipes by means of bit masks, one 64-bit word for a row.
 * The constructor turns the recipes into masks around their anchors. DetectShape draws a group
 * into _rows, turns hopeless ones away by cheap tests, and has the remaining recipes laid over the
 * group in catalogue order. _rows is shared working memory that has to be empty between uses, as
 * drawing only adds bits.
 */
#include "Board/Matching/ShapeDetector.h"
#include <algorithm>
#include <bit>
#include <span>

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

// Three in a line or a block of two by two.
bool ShapeDetector::HasLineOrBlock(int firstRow, int lastRow) const
{
    for (int y = firstRow; y <= lastRow; ++y)
    {
        uint64_t row = _rows[size_t(y)], next = y < lastRow ? _rows[size_t(y) + 1] : 0,
                 third = y + 1 < lastRow ? _rows[size_t(y) + 2] : 0;
        // A bit stays where its right neighbour is set too. For 0111 the pairs are 0011, and with
        // the row shifted by two, 0001, one bit is left: three in a line.
        uint64_t pairs = row & row >> 1;
        if ((pairs & row >> 2) || (row & next & third) || (pairs & next & next >> 1)) return true;
    }
    return false;
}

ShapeDetector::ShapeDetector(const ItemsData& itemsData)
{
    for (const ShapeRecipe& recipe : itemsData.ShapeRecipes)
    {
        std::vector<Vector2Int> cells{{0, 0}};
        // An offset listed twice, or one that repeats the anchor, must not raise the number of
        // cells a group needs.
        for (Vector2Int offset : recipe.Coordinates)
            if (std::ranges::find(cells, offset) == cells.end()) cells.push_back(offset);
        std::vector<Row> rows;
        for (Vector2Int cell : cells)
        {
            auto row = std::ranges::find(rows, cell.Y, &Row::Y);
            if (row == rows.end()) row = rows.insert(row, {cell.Y, 0});
            row->Cells |= uint64_t(1) << (LeftReach + cell.X);
        }
        const auto [left, right] = std::ranges::minmax(cells, {}, &Vector2Int::X);
        const auto [top, bottom] = std::ranges::minmax(cells, {}, &Vector2Int::Y);
        // The recipe is kept by reference, so the ItemsData has to outlive the detector.
        _recipes.push_back({recipe, cells.size(), {right.X - left.X, bottom.Y - top.Y}, std::move(rows)});

        constexpr int centre = 32;  // recipes are much smaller than this
        // Offsets may be negative, hence the drawing around the middle. One recipe without a line
        // or block is enough to switch the quick test off.
        for (Vector2Int cell : cells) _rows.at(size_t(centre + cell.Y)) |= uint64_t(1) << (centre + cell.X);
        _needsLineOrBlock &= HasLineOrBlock(0, int(_rows.size()) - 1);
        _rows = {};
    }
    // Ends with the number of cells at which the first recipe itself fits. Recipes of 5, 4 and 3
    // cells give 3, 3, 3, 2, 1, 0; larger groups start at recipe 0.
    for (size_t cells = 0; _firstWithin.empty() || _firstWithin.back() > 0; ++cells)
    {
        const auto first = std::ranges::find_if(_recipes, [cells](const Recipe& one) { return one.Cells <= cells; });
        _firstWithin.push_back(size_t(first - _recipes.begin()));
    }
}

ShapeDetector::Shape ShapeDetector::DetectShape(const MatchingPieces& group)
{
    size_t cells = 0;
    int firstRow = int(_rows.size()), lastRow = 0;
    uint64_t columns = 0;
    for (const PieceData* piece : group.Pieces)  // a piece may be listed twice
    {
        // Counted before its bit is set, so a piece listed twice counts once.
        cells += !Has(piece->Coord);
        firstRow = std::min(firstRow, piece->Coord.Y);
        lastRow = std::max(lastRow, piece->Coord.Y);
        _rows.at(size_t(piece->Coord.Y)) |= uint64_t(1) << piece->Coord.X;
        columns |= uint64_t(1) << piece->Coord.X;
    }
    // Distances, not numbers of columns, as in the recipes: columns 2 to 4 give 5 - 1 - 2 = 2.
    const Vector2Int extent{int(std::bit_width(columns)) - 1 - std::countr_zero(columns), lastRow - firstRow};
    Shape shape;
    if (!_needsLineOrBlock || HasLineOrBlock(firstRow, lastRow)) shape = DetectCovered(group, cells, extent);
    for (const PieceData* piece : group.Pieces) _rows[size_t(piece->Coord.Y)] = 0;
    return shape;
}

ShapeDetector::Shape ShapeDetector::DetectCovered(const MatchingPieces& group, size_t cells, Vector2Int extent)
{
    for (const Recipe& recipe : std::span(_recipes).subspan(cells < _firstWithin.size() ? _firstWithin[cells] : 0))
    {
        // The table only skips ahead to the first recipe that is small enough; later ones may
        // again need more cells.
        if (recipe.Cells > cells || recipe.Extent.X > extent.X || recipe.Extent.Y > extent.Y) continue;
        if (group.SelectedPiece)
        {
            if (Covers(group.SelectedPiece->Coord, recipe)) return MakeShape(*group.SelectedPiece, group, recipe.Shape);
            continue;
        }
        // Recipes are the outer loop, so an earlier recipe around the last piece beats a later one
        // around the first.
        for (PieceData* anchor : group.Pieces)
        {
            if (!Covers(anchor->Coord, recipe)) continue;
            Shape shape = MakeShape(*anchor, group, recipe.Shape);
            shape->SelectedPiece = nullptr;
            return shape;
        }
    }
    return {};
}

bool ShapeDetector::Covers(Vector2Int anchor, const Recipe& recipe) const
{
    for (const Row& row : recipe.Rows)
    {
        size_t y = size_t(anchor.Y + row.Y);
        // A row above the board turns into a huge number and fails the same comparison as one
        // below it. The shifts bring the anchor to bit 16: with the anchor in column 5, column 3
        // lands on bit 14, where the recipe keeps offset -2.
        if (y >= _rows.size() || row.Cells & ~(_rows[y] << LeftReach >> anchor.X)) return false;
    }
    return true;
}

ShapeDetector::Shape ShapeDetector::MakeShape(PieceData& anchor, const MatchingPieces& group, const ShapeRecipe& recipe)
{
    Shape shape = _shapes.Take();
    shape->SelectedPiece = &anchor;
    shape->ShapeType = recipe.Type;
    // FindAt gives null for a cell outside the group, so Covers must have accepted this anchor
    // first. The anchor is added last.
    for (Vector2Int offset : recipe.Coordinates) shape->Pieces.push_back(FindAt(group, anchor.Coord + offset));
    shape->Pieces.push_back(&anchor);
    return shape;
}
}  // namespace Core
