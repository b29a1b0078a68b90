#include "Gameplay/Core/Matching/MatchMap.h"
#include "Gameplay/Core/Grid/LockedPieces.h"
#include <algorithm>

namespace Core
{
void MatchMap::Draw(const GridCells& grid, const LockedPieces& locked, bool isGridGeneration)
{
    _stride = grid.Height + 2;
    _kinds.assign(size_t((grid.Width + 2) * _stride), None);
    bool anyLocked = locked.HasAny();
    const Cell* cell = grid.GetCells().data();
    for (int x = 0; x < grid.Width; ++x)
    {
        uint16_t* kind = &_kinds[size_t(IndexOf({x, 0}))];
        for (int y = 0; y < grid.Height; ++y, ++cell, ++kind)
        {
            const PieceData* piece = cell->OnlyMiddle();
            if (piece ? piece->IsBlocker || cell->IsNull() : cell->IsBlocked(isGridGeneration)) continue;
            if (!piece) piece = cell->Middle();
            if (!piece || piece->Type != PieceType::Normal) continue;
            if (anyLocked && locked.IsLocked(piece)) continue;
            *kind = uint16_t(int(piece->Id) + 1);
        }
    }
}

void MatchMap::DrawSwapped(const MatchMap& other, Vector2Int from, Vector2Int to)
{
    _stride = other._stride;
    _kinds = other._kinds;
    std::swap(_kinds[size_t(IndexOf(from))], _kinds[size_t(IndexOf(to))]);
}

bool MatchMap::MayMatch(const GridCells& grid, const PieceData& piece)
{
    Vector2Int first;  // the like piece beside it, and how many there are
    int count = 0;
    auto look = [&](Vector2Int centre, bool isFirst) {
        for (Vector2Int step : {Vector2Int{0, 1}, Vector2Int{0, -1}, Vector2Int{-1, 0}, Vector2Int{1, 0}})
        {
            const Cell* cell = grid.GetCell(centre + step);
            const PieceData* other = cell ? cell->Middle() : nullptr;
            if (!other || other->Id != piece.Id || other == &piece) continue;
            if (isFirst) first = centre + step;
            ++count;
        }
    };
    look(piece.Coord, true);
    if (count == 1) look(first, false);
    return count > 1;
}

const std::vector<int>& MatchMap::GetRegion(Vector2Int start)
{
    _region.clear();
    int place = IndexOf(start);
    _kind = _kinds[size_t(place)];
    if (_kind == None) return _region;
    _region.push_back(place);
    if (!IsBesideLike(start)) return _region;
    for (int step : {1, -1, -_stride, _stride}) Spread(place, step);  // down, up, left, right
    return _region;
}

void MatchMap::Spread(int place, int step)
{
    int side = step == 1 || step == -1 ? step * _stride : step / _stride;
    for (place += step; _kinds[size_t(place)] == _kind; place += step)
    {
        _region.push_back(place);
        _kinds[size_t(place)] = None;
        Spread(place, side);
        Spread(place, -side);
    }
}

void MatchMap::Reopen()
{
    for (int place : _region) _kinds[size_t(place)] = _kind;
}

// Three make a group only in a row.
bool MatchMap::IsGroup(const std::vector<int>& region, int stride)
{
    if (region.size() != 3) return region.size() > 3;
    int column = region[0] / stride, row = region[0] % stride;
    return std::ranges::all_of(region, [=](int place) { return place / stride == column || place % stride == row; });
}

bool MatchMap::WouldMatch(Vector2Int from, Vector2Int to)
{
    uint16_t &a = _kinds[size_t(IndexOf(from))], &b = _kinds[size_t(IndexOf(to))];
    if (a == None) return false;
    std::swap(a, b);
    bool isGroup = false;
    if (IsBesideLike(to))
    {
        isGroup = IsGroup(GetRegion(to), _stride);
        Reopen();
    }
    std::swap(a, b);
    return isGroup;
}
}  // namespace Core
