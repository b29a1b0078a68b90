#pragma once
#include "Board/Grid/GridCells.h"
#include <memory>

namespace Core
{
// A copy of a board that nothing changes, packed in one go. In it every piece is as good as new: its original health
// is what it has left, and it forgets who hit it.
class GridSnapshot
{
public:
    GridSnapshot() = default;
    explicit GridSnapshot(const GridCells& grid) { Take(grid); }

    void Take(const GridCells& grid);
    void PutInto(GridCells& grid) const;
    int Width() const { return _width; }
    int Height() const { return _height; }

    // The board to read; unpacked when it is first asked for.
    const GridCells& Grid() const;
    const GridCells* operator->() const { return &Grid(); }

private:
    void CopyChildren(const PieceData& piece);

    struct CellContent
    {
        uint8_t Slots;  // a bit for each filled slot
        bool IsNull, IsDropper;
        uint8_t Sky;  // how many pieces
    };
    int _width = 0, _height = 0;
    std::vector<CellContent> _cells;
    std::vector<PieceData> _pieces;          // cell by cell, in the cell's own order; room is left over
    std::vector<PieceInstanceId> _children;  // for each piece with a list: how many, then which
    std::vector<int> _fixedColumnsIndices;
    std::vector<RandomState> _randomStates;
    mutable std::unique_ptr<GridCells> _opened;
};
using GridCopy = std::shared_ptr<const GridSnapshot>;
}  // namespace Core
