#pragma once
#include "Engine/Base/Vector2Int.h"
#include <algorithm>
#include <vector>

namespace Core
{
// Cells of a board that a search has been to. Starting afresh costs nothing.
class CellSet
{
public:
    void Reset(int width, int height)
    {
        _height = height;
        _marks.resize(std::max(_marks.size(), size_t(width) * size_t(height)));
        if (++_round) return;
        std::fill(_marks.begin(), _marks.end(), 0);
        _round = 1;
    }
    void Add(Vector2Int cell) { _marks[Index(cell)] = _round; }
    bool Contains(Vector2Int cell) const { return _marks[Index(cell)] == _round; }

private:
    size_t Index(Vector2Int cell) const { return size_t(cell.X) * size_t(_height) + size_t(cell.Y); }

    std::vector<unsigned> _marks;
    unsigned _round = 0;
    int _height = 0;
};
}  // namespace Core
