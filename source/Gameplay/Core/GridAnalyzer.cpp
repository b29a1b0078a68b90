/*
 * Finds matches, possible swaps and hints on the board. A flood search collects connected pieces
 * of one kind, the shape detector decides what a group forms, and the swap, hint and possibility
 * checks build on these two. Shapes, groups and visited cells are kept in members that calls
 * reuse, so one analyzer must not serve two calls at the same time. Methods with an output list
 * append to it and do not clear it.
 */
#include "Gameplay/Core/GridAnalyzer.h"
#include "Gameplay/Core/IGridLogic.h"
#include "Gameplay/Core/LockedPieces.h"
#include <algorithm>

namespace Core
{
// What stays the same through the whole recursion. The references point to the caller's group and
// visited set, which must outlive the search.
struct GridAnalyzer::Search
{
    GridData& Grid;
    PieceId MatchingId;
    std::vector<PieceData*>& Pieces;
    CellSet& Visited;
    bool IsGridGeneration;
};

namespace
{
// What the player's finger may take hold of.
bool IsFingerCell(const Cell& cell) { return !cell.IsNull() && !cell.HasBlocker() && cell.CanMove(); }
}  // namespace

GridAnalyzer::GridAnalyzer(
    ShapeDetector& shapeDetector, const ItemsData& itemsData, const LockedPiecesLogic& lockedPieces)
    : _shapeDetector(shapeDetector), _itemsData(itemsData), _lockedPieces(lockedPieces)
{
}

// Returns nothing for a piece that is locked, blocked or not of the normal type, or whose cell is
// already checked. A caller that passes its own set shares visited cells between searches; without
// one, a member set is reset and used for this search alone.
GridAnalyzer::Group GridAnalyzer::GetMatchingPiecesAround(
    GridData& grid, PieceData& piece, CellSet* checkedCells, bool isGridGeneration)
{
    Cell* cell = grid.GetCell(piece.Coord);
    if (!cell || _lockedPieces.IsLocked(&piece) || cell->IsBlocked(isGridGeneration)) return {};
    if (piece.Type != PieceType::Normal) return {};
    if (checkedCells && checkedCells->Contains(piece.Coord)) return {};
    if (!checkedCells)
    {
        _ownCells.Reset(grid.Width, grid.Height);
        checkedCells = &_ownCells;
    }

    Group group = _groups.Take();
    group->SelectedPiece = &piece;
    group->Pieces.push_back(&piece);
    Search search{grid, piece.Id, group->Pieces, *checkedCells, isGridGeneration};
    for (Vector2Int direction : {Vector2Int{0, 1}, Vector2Int{0, -1}, Vector2Int{-1, 0}, Vector2Int{1, 0}})
        GetMatchingPiecesInDirection(search, piece.Coord, direction);

    size_t count = group->Pieces.size();
    // Fewer than three pieces are never a group. Larger groups than three pass without the row
    // check, because the detector decides about their shape.
    if (count > 3 || (count == 3 && IsInRow(group->Pieces))) return group;
    return {};
}

// Walks straight on from the given cell, which is itself not examined, and branches to both sides
// at every matching piece. Together the branches reach the connected pieces of the kind, including
// those around corners.
void GridAnalyzer::GetMatchingPiecesInDirection(const Search& search, Vector2Int cell, Vector2Int direction)
{
    for (cell = cell + direction;; cell = cell + direction)
    {
        Cell* next = search.Grid.GetCell(cell);
        PieceData* piece = next ? next->Middle() : nullptr;
        if (!piece || piece->Id != search.MatchingId || piece->Type != PieceType::Normal) return;
        // Without this stop, walks around a closed block of equal pieces would never end.
        if (search.Visited.Contains(cell)) return;
        if (_lockedPieces.IsLocked(piece) || next->IsBlocked(search.IsGridGeneration)) return;

        search.Pieces.push_back(piece);
        // Marked before branching, so that a side walk that comes back finds the cell taken.
        search.Visited.Add(cell);
        // Swapping the components turns the direction by a right angle: (0, 1) branches to (1, 0)
        // and (-1, 0).
        GetMatchingPiecesInDirection(search, cell, {direction.Y, direction.X});
        GetMatchingPiecesInDirection(search, cell, {-direction.Y, -direction.X});
    }
}

bool GridAnalyzer::IsInRow(std::span<PieceData* const> pieces)
{
    return std::ranges::all_of(pieces, [first = pieces.front()->Coord](const PieceData* piece)
        { return piece->Coord.X == first.X || piece->Coord.Y == first.Y; });
}

// The result is null both when no group is found and when the detector makes no shape of it.
GridAnalyzer::Shape GridAnalyzer::GetValidMatchAroundPiece(
    GridData& grid, PieceData& piece, CellSet* checkedCells, bool isGridGeneration)
{
    Group group = GetMatchingPiecesAround(grid, piece, checkedCells, isGridGeneration);
    return group ? _shapeDetector.DetectShape(*group) : Shape{};
}

bool GridAnalyzer::IsThereValidMatchAround(GridData& grid, PieceData& piece, bool isGridGeneration)
{
    return GetValidMatchAroundPiece(grid, piece, nullptr, isGridGeneration) != nullptr;
}

// Scans from the last cell to the first with one visited set, so that a cell collected into a
// group does not start another search. The shapes are detected after the scan, in the order in
// which their groups were found.
void GridAnalyzer::FindAllValidMatches(GridData& grid, std::vector<Shape>& output)
{
    _scanCells.Reset(grid.Width, grid.Height);
    _foundGroups.clear();
    for (int y = grid.Height - 1; y >= 0; --y)
        for (int x = grid.Width - 1; x >= 0; --x)
        {
            Cell* cell = grid.GetCell(x, y);
            if (cell->IsNull() || _scanCells.Contains({x, y}) || cell->IsBlocked(false)) continue;
            PieceData* middle = cell->Middle();
            if (!middle || _lockedPieces.IsLocked(middle)) continue;

            Group group = GetMatchingPiecesAround(grid, *middle, &_scanCells, false);
            // Added only after the search, which would return nothing if its own starting cell
            // were already checked.
            _scanCells.Add({x, y});
            if (!group) continue;
            // No player chose a piece here, so the detector must not see the scan's starting piece
            // as the selected one.
            group->SelectedPiece = nullptr;
            _foundGroups.push_back(std::move(group));
        }

    for (Group& group : _foundGroups)
        if (Shape shape = _shapeDetector.DetectShape(*group)) output.push_back(std::move(shape));
    _foundGroups.clear();
}

// Tries the swap on the real board and looks for a match around the piece that the finger moves.
// The target must hold a movable piece without a blocker; whether the finger's own cell may be
// moved is for the caller to check.
GridAnalyzer::Shape GridAnalyzer::GetPossibleMatchWithSwap(GridData& grid, Vector2Int fingerCell, Vector2Int other)
{
    Cell* from = grid.GetCell(fingerCell);
    Cell* to = grid.GetCell(other);
    if (!from || !to || !to->Middle() || to->HasBlocker() || !to->CanMove()) return {};

    // Held in a variable so that the swap is in force while the shape is detected.
    auto swap = grid.SwapTemporarily(*from, *to);
    // After the swap this is the finger's piece, or null when its cell had none.
    PieceData* moved = to->Middle();
    Shape shape = moved ? GetValidMatchAroundPiece(grid, *moved, nullptr, false) : Shape{};
    // From (3, 4) to (3, 5) the direction is (0, 1).
    if (shape) shape->SwapDirection = other - fingerCell;
    return shape;
}

void GridAnalyzer::GetPossibleMatchesWithPiece(GridData& grid, PieceData& piece, std::vector<Shape>& output)
{
    Vector2Int cell = piece.Coord;
    // The piece's coordinate was copied above, because each attempt swaps the piece itself.
    for (Vector2Int step : {Vector2Int{0, -1}, Vector2Int{0, 1}, Vector2Int{1, 0}, Vector2Int{-1, 0}})
        if (Shape shape = GetPossibleMatchWithSwap(grid, cell, cell + step)) output.push_back(std::move(shape));
}

// Looks at the cells where the pieces stand now and refuses the shape if even one has a blocker or
// is a hole.
bool GridAnalyzer::IsShapeValid(const GridCells& grid, const DetectedShape& shape)
{
    return std::ranges::none_of(shape.Pieces,
        [&](const PieceData* piece)
        {
            const Cell* cell = grid.GetCell(piece->Coord);
            return !cell || cell->IsNull() || cell->HasBlocker();
        });
}

// Discos are left out on purpose of the condition: a board whose only boosters are discos answers
// false.
bool GridAnalyzer::IsBoosterInGrid(const GridCells& grid)
{
    return std::ranges::any_of(grid.GetCells(),
        [](const Cell& cell)
        {
            const PieceData* middle = cell.IsNull() ? nullptr : cell.Middle();
            return middle && middle->Type == PieceType::Booster && middle->Id != PieceId::Disco && !cell.HasBlocker();
        });
}

bool GridAnalyzer::IsMatchPossible(GridData& grid)
{
    // In merge play the board is not examined at all. Without a grid logic the normal search
    // applies.
    if (_gridLogic && _gridLogic->GamePlayType() == GamePlayType::Merge) return true;

    for (Cell& cell : grid.GetCells())
    {
        if (!IsFingerCell(cell)) continue;
        // Relies on IsFingerCell refusing cells that have no middle piece.
        PieceData& middle = *cell.Middle();
        // A booster that can be taken hold of counts as a move by itself, without any match.
        if (middle.Type == PieceType::Booster) return true;

        // The list is shared with GetHint, so it is emptied before use and again afterwards.
        _foundShapes.clear();
        GetPossibleMatchesWithPiece(grid, middle, _foundShapes);
        bool isPossible =
            std::ranges::any_of(_foundShapes, [&](const Shape& shape) { return IsShapeValid(grid, *shape); });
        _foundShapes.clear();
        if (isPossible) return true;
    }
    return false;
}

void GridAnalyzer::GetHint(GridData& grid, std::vector<HintCoordinate>& output)
{
    for (Cell& cell : grid.GetCells())
    {
        if (!IsFingerCell(cell)) continue;
        PieceData& middle = *cell.Middle();
        // Comes before the type check, because boosters are not of the normal type and would be
        // skipped. Two neighbouring boosters that can both be moved give two hints, one from each
        // side.
        GetPossibleBoosterCombination(grid, middle, output);
        if (middle.Type != PieceType::Normal) continue;

        _foundShapes.clear();
        GetPossibleMatchesWithPiece(grid, middle, _foundShapes);
        for (const Shape& shape : _foundShapes) output.emplace_back(middle.Coord, *shape, HintType::MatchPiece);
        _foundShapes.clear();
    }
}

void GridAnalyzer::GetPossibleBoosterCombination(GridData& grid, PieceData& piece, std::vector<HintCoordinate>& output)
{
    if (!piece.Booster()) return;
    for (Vector2Int step : {Vector2Int{1, 0}, Vector2Int{-1, 0}, Vector2Int{0, 1}, Vector2Int{0, -1}})
        if (auto hint = GetBoosterCombinationHint(grid, piece, piece.Coord + step)) output.push_back(std::move(*hint));
}

// Gives no hint unless the neighbour holds a booster too. The pair's shape is filled in by hand,
// since the detector has no part in it.
std::optional<HintCoordinate> GridAnalyzer::GetBoosterCombinationHint(
    GridData& grid, PieceData& piece, Vector2Int neighbor)
{
    Cell* cell = grid.GetCell(neighbor);
    PieceData* other = cell ? cell->Middle() : nullptr;
    if (!other || !other->Booster()) return std::nullopt;

    Shape pair = _shapeDetector.NewShape();
    pair->ShapeType = Shapes::Two;
    pair->Pieces = {&piece, other};
    auto recipe = std::ranges::find_if(
        _itemsData.CombinationRecipes, [&](const CombinationRecipe& r) { return r.IsMatchFor(piece.Id, other->Id); });
    // A pair without a recipe still becomes a hint, with None as its result. The order of the two
    // does not matter to a recipe.
    PieceId result = recipe == _itemsData.CombinationRecipes.end() ? PieceId::None : recipe->Result;
    return HintCoordinate(piece.Coord, *pair, HintType::CombineBooster, result);
}
}  // namespace Core
