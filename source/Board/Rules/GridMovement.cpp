/*
 * Settles the board after a change: pieces fall, new ones are spawned, and matches and waiting
 * boosters are resolved step by step until the board is quiet. Fill drives this loop and records
 * moves and destruction under one FillChange. The drop methods note arrivals in _midAirPieces and
 * _allMovedPieces, from which CheckForMatches tells the pieces that have come to rest. _falls
 * tracks the open places, so it must hear of each fall and be refreshed after other changes.
 * Shuffling swaps pieces in place, takes failed attempts back and can run Fill afterwards.
 */
#include "Board/Rules/GridMovement.h"
#include "Board/Grid/LockedPieces.h"
#include "Engine/Base/Log.h"
#include <algorithm>
#include <utility>

namespace Core
{
namespace
{
// A fill still busy after this many steps logs an error and returns with the board as it then
// stands.
constexpr int MostSteps = 500;
constexpr int MostLaunchesInFill = 10000;
constexpr int MostShuffles = 100;
constexpr int MostShuffleCycles = 50;
// Counted in swaps: three swaps of differing pieces put another kind into six cells, as no cell is
// swapped twice in an attempt.
constexpr int LeastChangedKinds = 3;

bool CanShuffle(const Cell& cell)
{
    // The middle piece is read below without a null check, so this relies on CanMove being false
    // for a cell without one.
    if (!cell.CanMove()) return false;
    PieceType type = cell.Middle()->Type;
    return type == PieceType::Normal || type == PieceType::Booster;
}
}  // namespace

GridMovement::GridMovement(GridAnalyzer& gridAnalyzer, PieceDestroyer& destroyLogic, LogicRandom& random,
    BoosterLauncher& boosterLauncher, GridData& gridData, LockedPiecesLogic& midAirPieces,
    LockedPiecesInput& lockedPiecesInput, ShapeDetector& shapeDetector)
    : _gridAnalyzer(gridAnalyzer), _destroyLogic(destroyLogic), _random(random), _boosterLauncher(boosterLauncher),
      _gridData(gridData), _midAirPieces(midAirPieces), _lockedPiecesInput(lockedPiecesInput),
      _shapeDetector(shapeDetector)
{
    _shapes.reserve(gridData.GetCells().size());
}

FillChange* GridMovement::Fill(Change* root, bool checkMatches, bool launchBoosters, bool isGameEnded)
{
    _allMovedPieces.Clear();
    _generatedCount = 0;
    _launches = 0;
    FillChange* fill = nullptr;
    bool onlyFell = false;  // since the falls were last looked at as a whole
    for (int step = 0; step < MostSteps; ++step)
    {
        // The &= does not short-circuit, so ready boosters are launched whatever onlyFell holds.
        // In the first step they hang under root and run before the grid is cloned, so the fill's
        // copy is taken after them.
        if (launchBoosters) onlyFell &= !LaunchReadyBoosters(fill ? fill : root);
        if (!fill)
        {
            fill = _gridData.New<FillChange>(_gridData.Clone());
            fill->IsGameEnded = isGameEnded;
            if (root) root->Add(fill);
            _falls.Start(_gridData);
        }
        else if (!onlyFell) _falls.Refresh();

        _falls.BeginStep();
        _midAirPieces.Clear();
        if (_falls.IsAnyOpen())
        {
            // Reset in each step, so that a slide is tried only between columns where nothing has
            // yet moved in this step.
            _movedColumns.assign(size_t(_gridData.Width), false);
            DropVertical(*fill);
            GeneratePieceAndDrop(*fill, isGameEnded);
            DropDiagonal(*fill, step % 2 == 0);
            DropVertical(*fill);
            GeneratePieceAndDrop(*fill, isGameEnded);
        }

        onlyFell = !(checkMatches && CheckForMatches(*fill, false));
        // The match search skips pieces that moved in this step, so another step must follow to
        // look at them at rest.
        if (!onlyFell || _midAirPieces.Count() > 0 || _boosterLauncher.PendingBoosterExists()) continue;
        if (!CheckForMatches(*fill, true)) return fill;
        onlyFell = false;
    }
    Log::Error("maximumIterations reached");
    return fill;
}

// False when no booster was waiting.
bool GridMovement::LaunchReadyBoosters(Change* parent)
{
    if (!_boosterLauncher.DecreaseBlastTimers()) return false;
    _ready.clear();
    _boosterLauncher.LockReadyToLaunchBoosters(_ready);
    for (PieceData* piece : _ready)
    {
        _midAirPieces.Unlock(*piece);
        // Past the limit a ready booster is unlocked but not launched, which bounds boosters that
        // keep setting off others.
        if (++_launches > MostLaunchesInFill) continue;
        Change* launch = _boosterLauncher.Launch(*piece);
        if (parent) parent->Add(launch);
    }
    return true;
}

// Bottom row first, so that a whole column above a gap comes down together.
void GridMovement::DropVertical(FillChange& fill)
{
    _falls.GetOpenColumns(_openColumns);
    // Row 0 is the top. The bottom row has nowhere to fall, so the walk starts one above it;
    // without open columns y starts at -1 and the loop is skipped.
    for (int y = _openColumns.empty() ? -1 : _gridData.Height - 2; y >= 0; --y)
        for (int x : _openColumns)
        {
            // Places are numbered column by column: with a height of 9, column 2 and row 3 give 2
            // * 9 + 3 = 21.
            int place = x * _gridData.Height + y;
            if (!_falls.MayFall(place)) continue;
            int target = _falls.FindOpenPlaceBelow(place);
            if (target < 0) continue;
            Move(fill, place, target);
            _movedColumns[size_t(x)] = true;
        }
}

void GridMovement::Move(FillChange& fill, int from, int to)
{
    PieceData& piece = *_falls.CellAt(from).Middle();
    // Recorded while the piece still stands in its old cell.
    fill.AddMove(piece, _falls.CellAt(to).Coord);
    piece.MoveDown(_falls.CellAt(from), _falls.CellAt(to));
    _falls.Leave(from);
    NoteArrival(piece, to);
}

// The lock keeps the piece out of this step's match search, while its entry in _allMovedPieces
// outlives the step. It is thus examined in the first later step in which it stays put.
void GridMovement::NoteArrival(const PieceData& piece, int place)
{
    _falls.Arrive(place);
    _midAirPieces.Lock(piece.UniqueId);
    _allMovedPieces.Add(piece.UniqueId.Value);
}

// Creates at most one piece per open spawn place and call. Fill calls it twice a step, so the
// second call can refill places vacated since the first.
void GridMovement::GeneratePieceAndDrop(FillChange& fill, bool isGameEnded)
{
    for (int place : _falls.SpawnPlaces())
    {
        if (!_falls.IsOpen(place)) continue;
        Vector2Int coord = _falls.CellAt(place).Coord;
        PieceData* piece = _gridData.CreatePieceForColumn(coord, true, isGameEnded);
        if (!piece) continue;
        fill.AddPieceToCreate(NewPieceData::FromPiece(*piece, _gridData.WeightState));
        fill.AddMove({piece->UniqueId, {}}, coord);
        NoteArrival(*piece, place);
        if (piece->HasChildrenList) _falls.Refresh();  // a large piece fills other cells too
        _gridData.CaculateSpace(++_generatedCount);
    }
}

// Slides pieces sideways into gaps that are blocked from above. A slide marks both columns as
// moved, so a column gives or receives at most one per step.
void GridMovement::DropDiagonal(FillChange& fill, bool leftToRight)
{
    if (!_falls.IsAnyOpen()) return;
    for (int x = 0; x < _gridData.Width; ++x)
        for (int y = 1; y < _gridData.Height && !_movedColumns[size_t(x)] && _falls.IsAnyOpen(x); ++y)
        {
            if (!_falls.IsOpen(x * _gridData.Height + y) || !IsAboveCellsBlocked(x, y)) continue;
            int first = leftToRight ? x - 1 : x + 1;
            // The second try takes the other neighbour: for x = 4 and first = 3, 2 * x - first is
            // 5. Columns off the board are refused by the callee.
            if (!DropDiagonalFrom(fill, first, x, y)) DropDiagonalFrom(fill, 2 * x - first, x, y);
        }
}

bool GridMovement::DropDiagonalFrom(FillChange& fill, int column, int x, int y)
{
    if (column < 0 || column >= _gridData.Width || _movedColumns[size_t(column)]) return false;
    int source = column * _gridData.Height + y - 1;
    if (!_falls.MayFall(source) || _falls.CellAt(source).Middle()->Type == PieceType::Target) return false;

    Move(fill, source, x * _gridData.Height + y);
    _movedColumns[size_t(column)] = _movedColumns[size_t(x)] = true;
    return true;
}

bool GridMovement::IsAboveCellsBlocked(int x, int y) const
{
    // Null cells at the top of a column are left out: with a first row of 2 and y = 5, rows 4, 3
    // and 2 are checked.
    int first = GetFirstRowInColumn(x);
    for (int above = y - 1; above >= first; --above)
        if (_gridData.GetCell(x, above)->IsDropBlocked()) return true;
    return false;
}

int GridMovement::GetFirstRowInColumn(int column) const
{
    for (int y = 0; y < _gridData.Height; ++y)
        if (const Cell* cell = _gridData.GetCell(column, y); !cell->IsNull() || cell->IsDropper) return y;
    return 0;
}

bool GridMovement::CheckForMatches(FillChange& fill, bool scanAllGrid)
{
    _shapes.clear();
    if (scanAllGrid)  // what did not fall may match too: pieces that were uncovered, shuffled or moved back
    {
        _gridAnalyzer.FindAllValidMatches(_gridData, _shapes);
        if (!_shapes.empty())
            Log::Warning(
                "Full grid scan after fill found some matches. This is not a serious problem but it needs to be "
                "fixed. Every match needs to be found during the fill not after.");
    }
    else FindMatchesOfLandedPieces();

    _destroyed.clear();
    DestroyFakePiecesWithoutParent();
    DestroyPiecesAtBottom();
    if (_shapes.empty() && _destroyed.empty()) return false;

    while (!_shapes.empty())
    {
        fill.Add(_destroyLogic.ApplyDetectedShape(*_shapes.back(), true));
        _shapes.pop_back();
    }
    fill.AddRange(_destroyed);
    return true;
}

void GridMovement::FindMatchesOfLandedPieces()
{
    bool isSearching = false, mayFindShape = true;
    // The set of moved pieces must not change while it is walked, so finished pieces gather here
    // and are removed afterwards.
    _handled.Clear();
    _allMovedPieces.ForEach([&](int number) {
        if (_midAirPieces.IsLocked(PieceInstanceId{number}) || _handled.Contains(number)) return;
        PieceData* piece = _gridData.Find({number});
        if (!piece) return;

        GridAnalyzer::Group group = nullptr;
        if (mayFindShape && MatchMap::MayMatch(_gridData, *piece))
        {
            if (!std::exchange(isSearching, true))
            {
                _gridAnalyzer.BeginSearch(_gridData);
                mayFindShape = _gridAnalyzer.MayFindShape();
            }
            if (mayFindShape) group = _gridAnalyzer.GetMatchingPiecesAround(_gridData, *piece);
        }
        if (group) group->SelectedPiece = nullptr;
        auto shape = group ? _shapeDetector.DetectShape(*group) : nullptr;
        if (!shape)
        {
            // A resting piece without a shape is not examined again until it moves, though a
            // neighbour's shape may still include it.
            _handled.Add(number);
            return;
        }
        _gridAnalyzer.ReopenBeside(*shape);
        for (const PieceData* matched : shape->Pieces) _handled.Add(matched->UniqueId.Value);
        _shapes.push_back(std::move(shape));
    });
    // In the order they were marked: pieces that move later take their places, the latest freed first.
    _handled.ForEach([&](int number) { _allMovedPieces.Remove(number); });
}

void GridMovement::DestroyFakePiecesWithoutParent()
{
    if (!_gridData.PieceMap().Specials().FakeChildren) return;
    for (const Cell& cell : _gridData.GetCells())
    {
        const PieceData* piece = cell.Middle();
        if (!piece || piece->Id != PieceId::FakeChild || _gridData.GetRootOf(*piece)) continue;
        Log::Error("fake child destrpy");
        _destroyed.push_back(_gridData.DeletePiece(piece->Pointer()));
    }
}

// Walks up each column past null cells and stops at the first empty cell or piece that does not
// leave at the bottom. Two such pieces stacked in rows 8 and 7 go in one call.
void GridMovement::DestroyPiecesAtBottom()
{
    if (!_gridData.PieceMap().Specials().DestroyedAtBottom) return;
    for (int x = 0; x < _gridData.Width; ++x)
        for (int y = _gridData.Height - 1; y >= 0; --y)
        {
            const Cell& cell = *_gridData.GetCell(x, y);
            if (cell.IsNull()) continue;
            PieceData* piece = cell.Middle();
            if (!piece || !piece->Template->DestroyAtBottom) break;
            DestroyChange* change = _destroyLogic.Destroy(*piece, false);
            if (change) change->SetAtBottom();
            _destroyed.push_back(change);
        }
}

void GridMovement::SetStartOfTurn()
{
    for (const Cell& cell : _gridData.GetCells())
        if (PieceData* piece = cell.Middle(); piece && piece->IsMovable) piece->IsMoved = false;
}

// Answers null when no piece moves up, as the change is made only for the first one found.
BackwardMoveChange* GridMovement::SetEndOfTurn()
{
    if (!_gridData.PieceMap().Specials().BackwardMovers) return nullptr;
    BackwardMoveChange* change = nullptr;
    for (Cell& cell : _gridData.GetCells())
    {
        const PieceData* piece = cell.Middle();
        if (!piece || !piece->IsMovable || !piece->IsMoveUp()) continue;
        if (!change) change = _gridData.New<BackwardMoveChange>();
        if (cell.Coord.Y == 0) change->AddFailedUpMove(piece->Pointer());
        else MoveBack(*change, cell);
    }
    return change;
}

// Swaps the piece with the nearest cell above that accepts it, so whatever stood there comes down.
// If none accepts it, nothing moves or is recorded.
void GridMovement::MoveBack(BackwardMoveChange& change, Cell& from)
{
    for (int y = from.Coord.Y - 1; y >= 0; --y)
    {
        Cell& to = *_gridData.GetCell(from.Coord.X, y);
        if (to.IsNull() || !to.IsMiddleSlotAvailableBackward()) continue;
        const PieceData* other = to.Middle();
        change.Add(from.Middle()->Pointer(), other ? other->Pointer() : PiecePointer{PieceInstanceId::None, to.Coord});
        _gridData.Swap(from, to);
        return;
    }
}

ShuffleChange* GridMovement::Shuffle(Change* root, bool powerUpUsed)
{
    auto* shuffle = _gridData.New<ShuffleChange>(powerUpUsed);
    for (int attempt = 0; attempt < MostShuffles; ++attempt)
    {
        if (TryShuffle(*shuffle) >= LeastChangedKinds && !_gridAnalyzer.IsGridLocked(_gridData))
        {
            if (root) root->Add(shuffle);
            return shuffle;
        }
        // No cell is in two swaps, so swapping the same pairs again restores the board. The random
        // draws are not taken back, so the next attempt can differ.
        for (; !_swaps.empty(); _swaps.pop_back()) _gridData.Swap(*_swaps.back().first, *_swaps.back().second);
        shuffle->Swaps->clear();
    }
    return nullptr;
}

// Answers how many swaps changed the kind of a cell. Every cell that may move draws a partner, found or not.
int GridMovement::TryShuffle(ShuffleChange& shuffle)
{
    int changedKinds = 0;
    _swaps.clear();
    _taken.Reset(_gridData.Width, _gridData.Height);
    for (Cell& cell : _gridData.GetCells())
    {
        if (_taken.Contains(cell.Coord) || !CanShuffle(cell)) continue;
        PieceData& piece = *cell.Middle();
        if (_lockedPiecesInput.IsLocked(&piece) || _midAirPieces.IsLocked(&piece)) continue;

        int column = _random.Next(0, _gridData.Width);
        int row = _random.Next(0, _gridData.Height);
        Cell* partner = FindShufflePartner(column, row);
        if (!partner) continue;

        PieceData& other = *partner->Middle();
        _taken.Add(cell.Coord);
        _taken.Add(partner->Coord);
        shuffle.Add(piece.Pointer(), other.Pointer());
        if (piece.Id != other.Id) ++changedKinds;
        // A cell can find itself, as it is not yet marked as taken. The pair is recorded, but
        // there is no swap to undo.
        if (partner == &cell) continue;
        _gridData.Swap(cell, *partner);
        _swaps.emplace_back(&cell, partner);
    }
    return changedKinds;
}

// Reads on from the drawn place, row by row, without wrapping to the top. On a 9 by 9 board,
// column 7 and row 3 lead to (7,3), (8,3), (0,4) and so on to (8,8); null means none of them fits.
Cell* GridMovement::FindShufflePartner(int column, int row)
{
    for (; row < _gridData.Height; ++row, column = 0)
        for (; column < _gridData.Width; ++column)
            if (Cell* cell = _gridData.GetCell(column, row); !_taken.Contains(cell->Coord) && CanShuffle(*cell))
                return cell;
    return nullptr;
}

void GridMovement::ShuffleAndFill(Change* root, bool powerUpUsed, bool fill)
{
    for (int cycle = 0; cycle < MostShuffleCycles; ++cycle)
    {
        Change* shuffle = Shuffle(root, powerUpUsed);
        // The first try leaves out cells whose pieces are locked; clearing the locks opens them to
        // the retry below.
        _lockedPiecesInput.Clear();
        _midAirPieces.Clear();
        // A player gets what was paid for: beside what still plays, else as soon as the board is full again.
        if (!shuffle && powerUpUsed) shuffle = Shuffle(root, true);
        // If both tries fail in cycle 0 of a power-up, the board is filled but the loop goes on,
        // so cycle 1 shuffles the refilled board.
        bool isOwed = !shuffle && powerUpUsed && cycle == 0;
        if (shuffle) root = shuffle;
        // A failed shuffle leaves the board as it was, so after cycle 0 only a successful one
        // calls for another fill.
        const bool hasChanged = shuffle || cycle == 0;  // since the last fill
        if (fill && hasChanged) root = Fill(root, true, true, false);
        if (!isOwed && !_gridAnalyzer.IsGridLocked(_gridData)) return;
    }
    Log::Error("Failed to shuffle");
}
}  // namespace Core
