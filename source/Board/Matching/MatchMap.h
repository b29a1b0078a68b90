#pragma once
#include "Board/Grid/GridCells.h"

namespace Core
{
class LockedPieces;

// The kinds that can match, cell by cell, with a border of nothing around them. Good for as long as the board stays as
// it was when drawn.
class MatchMap
{
public:
    void Draw(const GridCells& grid, const LockedPieces& locked, bool isGridGeneration);
    void DrawSwapped(const MatchMap& other, Vector2Int from, Vector2Int to);  // as if two movable pieces changed places

    // The region of like pieces around a cell, depth first, the cell itself first; empty when it cannot match. Cells
    // entered once are closed to later searches, but not the one where a search began.
    const std::vector<int>& GetRegion(Vector2Int start);
    void Close(Vector2Int cell) { _kinds[size_t(IndexOf(cell))] = None; }
    void Reopen();  // what the last search closed
    bool IsBesideLike(Vector2Int cell) const
    {
        const uint16_t* kind = &_kinds[size_t(IndexOf(cell))];
        return kind[1] == *kind || kind[-1] == *kind || kind[-_stride] == *kind || kind[_stride] == *kind;
    }
    bool IsClosed(Vector2Int cell) const { return _kinds[size_t(IndexOf(cell))] == None; }
    bool HasLineOrBlock() const;  // three like pieces in a line, or two by two, anywhere

    // A quick look without a map. False: fewer than three like pieces touch here.
    static bool MayMatch(const GridCells& grid, const PieceData& piece);

    // Whether a piece would come into a region large enough for a match. Leaves the map as it is.
    bool WouldMatch(Vector2Int from, Vector2Int to);
    static bool IsGroup(const std::vector<int>& region, int stride);

    Vector2Int CoordOf(int place) const { return {place / _stride - 1, place % _stride - 1}; }
    int Stride() const { return _stride; }

private:
    static constexpr int None = 0;
    int IndexOf(Vector2Int cell) const { return (cell.X + 1) * _stride + cell.Y + 1; }
    void Spread(int place, int step, int side);

    std::vector<uint16_t> _kinds;  // the kind's number plus one, or None
    std::vector<int> _region;
    int _stride = 0;
    uint16_t _kind = 0;
};
}  // namespace Core
