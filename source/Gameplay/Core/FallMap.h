#pragma once
#include "Gameplay/Core/GridCells.h"

namespace Core
{
// Which cells are open and which pieces may fall. A fill keeps it up to date while it moves pieces, so that the steps in
// which nothing else happens need not look at the whole board.
class FallMap
{
public:
    void Start(GridCells& grid);                    // holes and spawners stay as they are during a fill
    void Refresh();                                 // after anything but falls
    void BeginStep() { ++_step; }

    bool IsAnyOpen() const { return _openCount > 0; }
    bool IsAnyOpen(int column) const { return _openInColumn[size_t(column)] > 0; }
    bool IsOpen(const Cell& cell) const { return At(cell).IsOpen; }
    bool MayFall(const Cell& cell) const { return At(cell).MayFall && At(cell).Arrived != _step; }  // once a step
    void GetOpenColumns(std::vector<int>& output) const;        // only there anything falls straight down
    Cell* FindOpenCellBelow(const Cell& cell) const
    {
        Cell* below = At(cell).Below;
        return below && IsOpen(*below) ? below : nullptr;
    }
    std::span<Cell* const> SpawnCells() const { return _spawnCells; }       // column by column

    void Leave(const Cell& cell);
    void Arrive(const Cell& cell);

private:
    struct Place
    {
        Cell* Below = nullptr;                      // where a piece falls: past holes, but not past a spawner
        int Arrived = 0;                            // step
        bool IsOpen = false, MayFall = false;
    };
    Place& At(const Cell& cell) { return _places[size_t(&cell - _cells.data())]; }
    const Place& At(const Cell& cell) const { return _places[size_t(&cell - _cells.data())]; }
    void LayOut(GridCells& grid);
    Cell* FindCellBelow(GridCells& grid, int x, int y) const;
    void SetOpen(const Cell& cell, bool isOpen);

    std::span<Cell> _cells;
    std::vector<Place> _places;
    std::vector<Cell*> _spawnCells;
    std::vector<int> _openInColumn;
    int _openCount = 0, _step = 0, _layout = 0;
};
}  // namespace Core
