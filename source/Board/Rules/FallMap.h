#pragma once
#include "Board/Grid/GridCells.h"

namespace Core
{
// Which cells are open and which pieces may fall. A fill keeps it up to date while it moves pieces, so that the steps
// in which nothing else happens need not look at the whole board. Cells go by their place in GetCells.
class FallMap
{
public:
    void Start(GridCells& grid);
    void Refresh();  // after anything but falls
    void BeginStep() { ++_step; }

    bool IsAnyOpen() const { return _openCount > 0; }
    bool IsAnyOpen(int column) const { return _openInColumn[size_t(column)] > 0; }
    void GetOpenColumns(std::vector<int>& output) const;  // only there anything falls straight down

    bool IsOpen(int place) const { return _places[size_t(place)].IsOpen; }
    bool MayFall(int place) const  // once a step
    {
        return _places[size_t(place)].MayFall && _places[size_t(place)].Arrived != _step;
    }
    int FindOpenPlaceBelow(int place) const  // or -1
    {
        int below = _places[size_t(place)].Below;
        return below >= 0 && IsOpen(below) ? below : -1;
    }
    std::span<const int> SpawnPlaces() const { return _spawnPlaces; }  // column by column

    Cell& CellAt(int place) const { return _cells[size_t(place)]; }
    void Leave(int place);
    void Arrive(int place);

private:
    struct Place
    {
        int Below = -1;   // where a piece falls: past holes, but not past a spawner
        int Arrived = 0;  // step
        int Column = 0;
        bool IsOpen = false, MayFall = false;
    };
    void LayOut(GridCells& grid);
    int FindPlaceBelow(const GridCells& grid, int x, int y) const;
    void SetOpen(Place& place, bool isOpen);

    std::span<Cell> _cells;
    std::vector<Place> _places;
    std::vector<int> _spawnPlaces;
    std::vector<int> _openInColumn;
    int _openCount = 0, _step = 0, _layout = 0;
};
}  // namespace Core
