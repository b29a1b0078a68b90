/*
 * Flattens the board into one array of small numbers, column after column, with a border of zeros,
 * so that a neighbour is found by adding an offset and needs no bounds check. Draw or DrawSwapped
 * has to come first. The region searches then erase cells as they enter them, which keeps a cell
 * from being entered twice, and Reopen writes the last region back from the remembered places and
 * kind.
 */
#include "Board/Matching/MatchMap.h"
#include "Board/Grid/LockedPieces.h"
#include <bit>
#include <cstdlib>

namespace Core
{
void MatchMap::Draw(const GridCells& grid, const LockedPieces& locked, bool isGridGeneration)
{
    // The two extra rows are the border. With a height of 9 the stride is 11, so cell (0, 0) lies
    // at 12 and (1, 0) at 23.
    _stride = grid.Height + 2;
    _kinds.assign(size_t((grid.Width + 2) * _stride), None);
    bool anyLocked = locked.HasAny();
    // One pointer runs through all the cells, so this loop relies on their being stored column by
    // column.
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

// Without a branch, so that the compiler compares many cells at once. The border ends every line.
bool MatchMap::HasLineOrBlock() const
{
    const uint16_t* kinds = _kinds.data();
    const int stride = _stride, end = int(_kinds.size()) - stride - 1;
    uint16_t found = 0;
    // The last place looked at is the array's size less stride and 2, so that the diagonal
    // neighbour is still inside the array.
    for (int place = stride; place < end; ++place)
    {
        const uint16_t kind = kinds[place];
        const bool above = kinds[place - 1] == kind, below = kinds[place + 1] == kind;
        const bool left = kinds[place - stride] == kind, right = kinds[place + stride] == kind;
        const bool diagonal = kinds[place + stride + 1] == kind;
        // Empty cells equal their empty neighbours too, but they add a kind of 0 and so leave
        // found as it is.
        found |= (above & below) | (left & right) | (below & right & diagonal) ? kind : None;
    }
    return found != None;
}

// Kinds are a matter of chance: counting them costs less than a branch for each, which is often guessed wrong.
bool MatchMap::MayMatch(const GridCells& grid, const PieceData& piece)
{
    static constexpr Vector2Int Steps[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};
    auto likeAround = [&](Vector2Int centre) {
        unsigned like = 0;  // a bit for each step
        for (size_t i = 0; i < std::size(Steps); ++i)
            if (const Cell* cell = grid.GetCell(centre + Steps[i]))
                if (const PieceData* other = cell->Middle())
                    like |= unsigned((other->Id == piece.Id) & (other != &piece)) << i;
        return like;
    };
    const unsigned like = likeAround(piece.Coord);
    // Two like neighbours already make three with the piece, and none can never do so. A single
    // one needs another like piece beside it; the piece itself is left out there by its address.
    if (!std::has_single_bit(like)) return like != 0;
    return likeAround(piece.Coord + Steps[std::countr_zero(like)]) != 0;
}

const std::vector<int>& MatchMap::GetRegion(Vector2Int start)
{
    _region.clear();
    int place = IndexOf(start);
    _kind = _kinds[size_t(place)];
    if (_kind == None) return _region;
    _region.push_back(place);
    if (!IsBesideLike(start)) return _region;
    // The start is still open here, so a search that runs round a 2x2 block comes back to it and
    // lists it a second time.
    for (int step : {1, -1}) Spread(place, step, step * _stride);  // down, up
    for (int side : {-1, 1}) Spread(place, side * _stride, side);  // left, right
    return _region;
}

void MatchMap::Spread(int place, int step, int side)
{
    for (place += step; _kinds[size_t(place)] == _kind; place += step)
    {
        _region.push_back(place);
        _kinds[size_t(place)] = None;
        // The map is read afresh for each side, so a cell that the first turn closed is not
        // entered by the second.
        if (_kinds[size_t(place + side)] == _kind) Spread(place, side, step);
        if (_kinds[size_t(place - side)] == _kind) Spread(place, -side, -step);
    }
}

void MatchMap::Reopen()
{
    // This includes the start, even if Close has erased it since the search.
    for (int place : _region) _kinds[size_t(place)] = _kind;
}

// Three make a group only in a row.
bool MatchMap::IsGroup(const std::vector<int>& region, int stride)
{
    if (region.size() != 3) return region.size() > 3;
    const bool isDiagonal = std::abs(std::abs(region[2] - region[0]) - stride) == 1;  // the second touches the first
    return !isDiagonal;
}

bool MatchMap::WouldMatch(Vector2Int from, Vector2Int to)
{
    uint16_t &a = _kinds[size_t(IndexOf(from))], &b = _kinds[size_t(IndexOf(to))];
    if (a == None) return false;
    // The search has to begin with the swap in place. Reopen must come before the swap back,
    // because the region's places belong to the swapped map.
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
