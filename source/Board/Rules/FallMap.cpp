/*
 * Tracks which cells are open and which pieces may fall, so that a fill need not scan the board
 * again after each fall. Start rebuilds the links between cells when the layout has changed, then
 * reads the state; Leave and Arrive adjust it as pieces move. Places run column by column as x *
 * Height + y, which has to match the order of GetCells: with a height of 9, cell (2, 4) is place
 * 22.
 */
#include "Board/Rules/FallMap.h"
#include <algorithm>

namespace Core
{
void FallMap::Start(GridCells& grid)
{
    if (_layout != grid.Layout) LayOut(grid);
    Refresh();
}

void FallMap::LayOut(GridCells& grid)
{
    _layout = grid.Layout;
    _cells = grid.GetCells();
    _places.assign(_cells.size(), {});
    _spawnPlaces.clear();
    _openInColumn.resize(size_t(grid.Width));
    for (int x = 0; x < grid.Width; ++x)
    {
        // Skips holes, so that a new piece enters at the first real cell; if only holes follow, no
        // place is added.
        auto spawnFrom = [&](int y) {
            while (y < grid.Height && grid.GetCell(x, y)->IsNull()) ++y;
            if (y < grid.Height) _spawnPlaces.push_back(x * grid.Height + y);
        };
        spawnFrom(0);
        for (int y = 0; y < grid.Height; ++y)
        {
            if (grid.GetCell(x, y)->IsDropper) spawnFrom(y);
            Place& place = _places[size_t(x * grid.Height + y)];
            place.Below = FindPlaceBelow(grid, x, y);
            place.Column = x;
        }
    }
}

int FallMap::FindPlaceBelow(const GridCells& grid, int x, int y) const
{
    while (++y < grid.Height)
    {
        const Cell* cell = grid.GetCell(x, y);
        if (cell->IsDropper) return -1;
        if (!cell->IsNull()) return x * grid.Height + y;
    }
    return -1;
}

void FallMap::Refresh()
{
    std::fill(_openInColumn.begin(), _openInColumn.end(), 0);
    _openCount = 0;
    Place* place = _places.data();
    for (const Cell& cell : _cells)
    {
        const PieceData* only = cell.OnlyMiddle();
        // A lone middle piece that is no booster is settled by two flags; other cells need the
        // full check.
        place->MayFall = only && !only->Booster() ? only->IsMovable && !cell.IsNull() : cell.CanMove();
        place->IsOpen = !only && cell.IsMiddleSlotAvailable();
        if (place->IsOpen)
        {
            ++_openCount;
            ++_openInColumn[size_t(place->Column)];
        }
        ++place;
    }
}

void FallMap::GetOpenColumns(std::vector<int>& output) const
{
    output.clear();
    for (size_t x = 0; x < _openInColumn.size(); ++x)
        if (_openInColumn[x]) output.push_back(int(x));
}

void FallMap::SetOpen(Place& place, bool isOpen)
{
    // The change is 1, 0 or -1, so setting the same state twice leaves the counts right.
    int change = isOpen - place.IsOpen;
    _openCount += change;
    _openInColumn[size_t(place.Column)] += change;
    place.IsOpen = isOpen;
}

void FallMap::Leave(int place)
{
    SetOpen(_places[size_t(place)], true);
    _places[size_t(place)].MayFall = false;
}

void FallMap::Arrive(int place)
{
    SetOpen(_places[size_t(place)], false);
    // The cell itself is asked, so the piece has to be in it before this call.
    _places[size_t(place)].MayFall = CellAt(place).CanMove();
    _places[size_t(place)].Arrived = _step;
}
}  // namespace Core
