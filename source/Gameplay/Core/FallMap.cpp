/*
 * Keeps, for each cell, whether it is open, whether its piece may fall and which cell lies below.
 * Start rebuilds the fixed part when the grid's layout changes and then refreshes the rest; during
 * a fill, BeginStep opens each step and Leave and Arrive record single moves. Other changes to the
 * board need a Refresh. Rows count downwards, so a larger y is lower.
 */
#include "Gameplay/Core/FallMap.h"
#include <algorithm>

namespace Core
{
void FallMap::Start(GridCells& grid)
{
    // Layout serves as a version number: while it is unchanged, the links and spawn cells are
    // kept.
    if (_layout != grid.Layout) LayOut(grid);
    Refresh();
}

void FallMap::LayOut(GridCells& grid)
{
    _layout = grid.Layout;
    // A view into the grid's own cells. At finds a place by a cell's offset in it, so only cells
    // of this grid may be passed in.
    _cells = grid.GetCells();
    _places.assign(_cells.size(), {});
    _spawnCells.clear();
    _openInColumn.resize(size_t(grid.Width));
    for (int x = 0; x < grid.Width; ++x)
    {
        auto addFrom = [&](int y)
        {
            while (y < grid.Height && grid.GetCell(x, y)->IsNull()) ++y;
            // Holes have been skipped, so a spawner above a hole feeds the first real cell beneath
            // it; a column of holes down to the bottom gets none.
            if (y < grid.Height) _spawnCells.push_back(grid.GetCell(x, y));
        };
        addFrom(0);
        for (int y = 0; y < grid.Height; ++y)
        {
            if (grid.GetCell(x, y)->IsDropper) addFrom(y);
            At(*grid.GetCell(x, y)).Below = FindCellBelow(grid, x, y);
        }
    }
}

Cell* FallMap::FindCellBelow(GridCells& grid, int x, int y) const
{
    while (++y < grid.Height)
    {
        Cell* cell = grid.GetCell(x, y);
        // A spawner cell is fed by its own source, so nothing falls into it from above.
        if (cell->IsDropper) return nullptr;
        if (!cell->IsNull()) return cell;
    }
    return nullptr;
}

void FallMap::Refresh()
{
    _openCount = 0;
    std::fill(_openInColumn.begin(), _openInColumn.end(), 0);
    for (size_t i = 0; i < _cells.size(); ++i)
    {
        const Cell& cell = _cells[i];
        const PieceData* only = cell.OnlyMiddle();
        // A lone piece that is no booster is judged by its own flag; everything else takes the
        // full CanMove check.
        _places[i].MayFall = only && !only->Booster() ? only->IsMovable && !cell.IsNull() : cell.CanMove();
        _places[i].IsOpen = !only && cell.IsMiddleSlotAvailable();
        if (!_places[i].IsOpen) continue;
        ++_openCount;
        ++_openInColumn[size_t(cell.Coord.X)];
    }
}

void FallMap::GetOpenColumns(std::vector<int>& output) const
{
    output.clear();
    for (size_t x = 0; x < _openInColumn.size(); ++x)
        if (_openInColumn[x]) output.push_back(int(x));
}

void FallMap::SetOpen(const Cell& cell, bool isOpen)
{
    // The difference is 1, 0 or -1, so setting the same state twice leaves the counts alone.
    int change = isOpen - At(cell).IsOpen;
    _openCount += change;
    _openInColumn[size_t(cell.Coord.X)] += change;
    At(cell).IsOpen = isOpen;
}

void FallMap::Leave(const Cell& cell)
{
    SetOpen(cell, true);
    At(cell).MayFall = false;
}

void FallMap::Arrive(const Cell& cell)
{
    SetOpen(cell, false);
    At(cell).MayFall = cell.CanMove();
    // Marks the step of arrival, which makes MayFall refuse this cell until the next BeginStep.
    At(cell).Arrived = _step;
}
}  // namespace Core
