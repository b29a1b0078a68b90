/*
 * Finds the matches on a board, the swaps that would make one, and the hints to show. A search
 * draws the grid into _map, takes the region of like pieces around a cell and lets the shape
 * detector name it. For trial swaps _trials is drawn once from the board as it stands, and _map is
 * redrawn from it for each pair of cells. _map, _group and _foundShapes are shared between calls,
 * so a group is good only until the next one is asked for.
 */
#include "Board/Matching/GridAnalyzer.h"
#include "Board/Grid/LockedPieces.h"
#include "Board/Rules/IGridLogic.h"
#include <algorithm>

namespace Core
{
namespace
{
// What the player's finger may take hold of.
bool IsFingerCell(const Cell& cell) { return !cell.IsNull() && !cell.HasBlocker() && cell.CanMove(); }
}  // namespace

GridAnalyzer::GridAnalyzer(
    ShapeDetector& shapeDetector, const ItemsData& itemsData, const LockedPiecesLogic& lockedPieces)
    : _shapeDetector(shapeDetector), _itemsData(itemsData), _lockedPieces(lockedPieces)
{}

void GridAnalyzer::BeginSearch(GridData& grid, bool isGridGeneration)
{
    _map.Draw(grid, _lockedPieces, isGridGeneration);
}

// A cheap way out: when the detector needs a line or a block and the drawn map has none, no region
// has to be looked at.
bool GridAnalyzer::MayFindShape() const { return !_shapeDetector.NeedsLineOrBlock() || _map.HasLineOrBlock(); }

// Needs a drawn _map. The result points to the shared _group, or is null when the piece is off the
// grid or its region is too small or loose to be a group.
GridAnalyzer::Group GridAnalyzer::GetMatchingPiecesAround(GridData& grid, PieceData& piece)
{
    if (!grid.IsValid(piece.Coord)) return {};
    const std::vector<int>& region = _map.GetRegion(piece.Coord);
    if (!MatchMap::IsGroup(region, _map.Stride())) return {};

    _group.Pieces.clear();
    _group.SelectedPiece = &piece;
    for (int place : region) _group.Pieces.push_back(grid.GetCell(_map.CoordOf(place))->Middle());
    return &_group;
}

void GridAnalyzer::ReopenBeside(const DetectedShape& shape)
{
    // Reopen comes first, as it would undo the closing. With the shape's own cells closed, a
    // further search on the same drawing cannot use its pieces twice.
    _map.Reopen();
    for (const PieceData* piece : shape.Pieces) _map.Close(piece->Coord);
}

GridAnalyzer::Shape GridAnalyzer::GetValidMatchAroundPiece(GridData& grid, PieceData& piece, bool isGridGeneration)
{
    // Asked before drawing, since drawing takes in the whole board and most of that work is wasted
    // on a piece that cannot match.
    if (!MatchMap::MayMatch(grid, piece)) return {};
    BeginSearch(grid, isGridGeneration);
    Group group = GetMatchingPiecesAround(grid, piece);
    return group ? _shapeDetector.DetectShape(*group) : Shape{};
}

std::pair<GridAnalyzer::Shape, GridAnalyzer::Shape> GridAnalyzer::GetValidMatchesAround(
    GridData& grid, PieceData& piece1, PieceData& piece2)
{
    std::pair<Shape, Shape> shapes;
    bool may1 = MatchMap::MayMatch(grid, piece1), may2 = MatchMap::MayMatch(grid, piece2);
    // One drawing serves both pieces.
    if (may1 || may2) BeginSearch(grid);
    if (Group group = may1 ? GetMatchingPiecesAround(grid, piece1) : Group{})
        shapes.first = _shapeDetector.DetectShape(*group);
    // The first search may have closed cells that the second needs. If both pieces belong to one
    // group, both results can therefore hold the same pieces.
    if (may1 && may2) _map.Reopen();
    if (Group group = may2 ? GetMatchingPiecesAround(grid, piece2) : Group{})
        shapes.second = _shapeDetector.DetectShape(*group);
    return shapes;
}

bool GridAnalyzer::IsThereValidMatchAround(GridData& grid, PieceData& piece, bool isGridGeneration)
{
    return GetValidMatchAroundPiece(grid, piece, isGridGeneration) != nullptr;
}

void GridAnalyzer::FindAllValidMatches(GridData& grid, std::vector<Shape>& output)
{
    BeginSearch(grid);
    if (!MayFindShape()) return;
    for (int y = grid.Height - 1; y >= 0; --y)
        for (int x = grid.Width - 1; x >= 0; --x)
        {
            // The next line dereferences the middle piece unchecked, so a cell without one must
            // not get past here.
            if (_map.IsClosed({x, y}) || !_map.IsBesideLike({x, y})) continue;
            Group group = GetMatchingPiecesAround(grid, *grid.GetCell(x, y)->Middle());
            _map.Close({x, y});  // the next search must not begin with it either
            if (!group) continue;
            // No player's move made this match, so the anchor set by GetMatchingPiecesAround is
            // taken off before the shape is detected.
            group->SelectedPiece = nullptr;
            if (Shape shape = _shapeDetector.DetectShape(*group)) output.push_back(std::move(shape));
        }
}

GridAnalyzer::Shape GridAnalyzer::GetPossibleMatchWithSwap(GridData& grid, Vector2Int fingerCell, Vector2Int other)
{
    Cell* from = grid.GetCell(fingerCell);
    Cell* to = grid.GetCell(other);
    // The target needs a piece that can move, so a swap into an empty cell is no trial. An empty
    // finger cell shows up only after the swap, as a missing moved piece.
    if (!from || !to || !to->Middle() || to->HasBlocker() || !to->CanMove()) return {};

    // Held until the method returns, so that the group is read off the swapped board; nothing else
    // here puts the pieces back.
    auto swap = grid.SwapTemporarily(*from, *to);
    PieceData* moved = to->Middle();
    if (!moved) return {};
    // Counts on _trials showing the present board, so callers draw it first. Only the moved piece
    // is searched; a match for the other one turns up when that one is the piece under the finger.
    _map.DrawSwapped(_trials, fingerCell, other);
    Group group = GetMatchingPiecesAround(grid, *moved);
    Shape shape = group ? _shapeDetector.DetectShape(*group) : Shape{};
    // From (2, 3) to (3, 3) this is (1, 0).
    if (shape) shape->SwapDirection = other - fingerCell;
    return shape;
}

void GridAnalyzer::GetPossibleMatchesWithPiece(GridData& grid, PieceData& piece, std::vector<Shape>& output)
{
    _trials.Draw(grid, _lockedPieces, false);
    TrySwaps(grid, piece, output);
}

void GridAnalyzer::TrySwaps(GridData& grid, PieceData& piece, std::vector<Shape>& output)
{
    // A copy, so that the start stays fixed whatever a trial swap does to piece.Coord.
    Vector2Int cell = piece.Coord;
    for (Vector2Int step : {Vector2Int{0, -1}, Vector2Int{0, 1}, Vector2Int{1, 0}, Vector2Int{-1, 0}})
    {
        // WouldMatch answers from the drawn map and spares the swap and the redrawing for steps
        // that lead nowhere.
        if (!grid.IsValid(cell + step) || !_trials.WouldMatch(cell, cell + step)) continue;
        if (Shape shape = GetPossibleMatchWithSwap(grid, cell, cell + step)) output.push_back(std::move(shape));
    }
}

bool GridAnalyzer::IsShapeValid(const GridCells& grid, const DetectedShape& shape)
{
    return std::ranges::none_of(shape.Pieces, [&](const PieceData* piece) {
        const Cell* cell = grid.GetCell(piece->Coord);
        return !cell || cell->IsNull() || cell->HasBlocker();
    });
}

bool GridAnalyzer::IsBoosterInGrid(const GridCells& grid)
{
    return std::ranges::any_of(grid.PieceMap().Boosters(), [&](const PieceData* piece) {
        const Cell* cell = grid.GetCell(piece->Coord);
        // The map's entry counts only if the piece really stands in the cell it names. A disco
        // does not count here, though IsMatchPossible accepts any booster.
        return cell && !cell->IsNull() && cell->Middle() == piece && piece->Id != PieceId::Disco && !cell->HasBlocker();
    });
}

bool GridAnalyzer::IsMatchPossible(GridData& grid)
{
    // A merge board is taken to have a move without a search. The rules are null until Init, and
    // the board is then searched like any other.
    if (_gridLogic && _gridLogic->GamePlayType() == GamePlayType::Merge) return true;

    _trials.Draw(grid, _lockedPieces, false);
    for (Cell& cell : grid.GetCells())
    {
        if (!IsFingerCell(cell)) continue;
        PieceData& middle = *cell.Middle();
        // A booster the finger can take hold of is a move by itself, with no match needed.
        if (middle.Type == PieceType::Booster) return true;

        _foundShapes.clear();
        TrySwaps(grid, middle, _foundShapes);
        // The trial swaps are over by now, so each piece is checked in the cell where it stands on
        // the real board.
        bool isPossible =
            std::ranges::any_of(_foundShapes, [&](const Shape& shape) { return IsShapeValid(grid, *shape); });
        _foundShapes.clear();
        if (isPossible) return true;
    }
    return false;
}

void GridAnalyzer::GetHint(GridData& grid, std::vector<HintCoordinate>& output)
{
    _trials.Draw(grid, _lockedPieces, false);
    for (Cell& cell : grid.GetCells())
    {
        if (!IsFingerCell(cell)) continue;
        PieceData& middle = *cell.Middle();
        // Comes before the type check, which sends boosters on to the next cell.
        GetPossibleBoosterCombination(grid, middle, output);
        if (middle.Type != PieceType::Normal) continue;

        _foundShapes.clear();
        TrySwaps(grid, middle, _foundShapes);
        for (const Shape& shape : _foundShapes) output.emplace_back(middle.Coord, *shape, HintType::MatchPiece);
        _foundShapes.clear();
    }
}

void GridAnalyzer::GetPossibleBoosterCombination(GridData& grid, PieceData& piece, std::vector<HintCoordinate>& output)
{
    if (!piece.Booster()) return;
    // Two neighbouring boosters that can both be taken hold of give two hints, one from each side.
    for (Vector2Int step : {Vector2Int{1, 0}, Vector2Int{-1, 0}, Vector2Int{0, 1}, Vector2Int{0, -1}})
        if (auto hint = GetBoosterCombinationHint(grid, piece, piece.Coord + step)) output.push_back(std::move(*hint));
}

std::optional<HintCoordinate> GridAnalyzer::GetBoosterCombinationHint(
    GridData& grid, PieceData& piece, Vector2Int neighbor)
{
    Cell* cell = grid.GetCell(neighbor);
    PieceData* other = cell && !cell->IsCovered() ? cell->Middle() : nullptr;  // it need not move by itself
    if (!other || !other->Booster()) return std::nullopt;

    Shape pair = _shapeDetector.NewShape();
    pair->ShapeType = Shapes::Two;
    pair->Pieces = {&piece, other};
    auto recipe = std::ranges::find_if(
        _itemsData.CombinationRecipes, [&](const CombinationRecipe& r) { return r.IsMatchFor(piece.Id, other->Id); });
    // A pair without a recipe is still a hint, only with None as its result.
    PieceId result = recipe == _itemsData.CombinationRecipes.end() ? PieceId::None : recipe->Result;
    return HintCoordinate(piece.Coord, *pair, HintType::CombineBooster, result);
}
}  // namespace Core
