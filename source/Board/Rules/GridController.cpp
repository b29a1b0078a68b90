/*
 * Carries out requests on the board and answers with the tree of changes to show, a copy of the
 * resulting board, the goals and the moves left. The player's moves go through Play, which reverts
 * what was not shown, makes the move, fills the board and ends the turn; a fault there is logged
 * and answered with the restored board. Gifts of boosters and the steps after a win go through
 * RunOrRollBack, which restores the board too but passes the exception on. Both work inside a
 * Request, so results have to be built before it closes.
 */
#include "Board/Rules/GridController.h"
#include "Board/Grid/LockedPieces.h"
#include "Board/Rules/GridMovement.h"
#include "Board/Rules/GridOrganizer.h"
#include "Board/Rules/IGridLogic.h"
#include "Board/Rules/PieceStateController.h"
#include "Engine/Base/Log.h"
#include <limits>

namespace Core
{
static constexpr int MostRandomSeeds = 10;  // tried for a starting board that offers a move
static constexpr int MostFinalPasses = 10;  // of launching the boosters that are left after a win

// Changes of one request share their memory, and pieces removed in it can be read until it ends.
class GridController::Request
{
public:
    explicit Request(GridData& grid) : _grid(grid) { _grid.BeginRequest(); }
    // A copy would end the same request twice.
    Request(const Request&) = delete;
    ~Request() { _grid.EndRequest(); }

private:
    GridData& _grid;
};

// The level is kept by pointer because an override may replace it later, so it has to outlive this
// object. The seeds are a copy of their own, since they get shuffled and cleared here.
GridController::GridController(const LevelData& levelData, LogicRandom& random, GoalTracker& goalTracker,
    BoosterLauncher& boosterLauncher, PieceDestroyer& pieceDestroyer, GridAnalyzer& gridAnalyzer,
    GridMovement& gridMovement, IGridLogic& gridLogic, GridData& grid, IProgressionData& progression,
    LockedPiecesInput& lockedPiecesInput, LockedPiecesLogic& lockedPiecesLogic)
    : _movesCount(levelData.MoveCount()), _levelData(&levelData), _trustedSeeds(levelData.TrustedSeeds),
      _random(random), _goalTracker(goalTracker), _boosterLauncher(boosterLauncher), _pieceDestroyer(pieceDestroyer),
      _gridAnalyzer(gridAnalyzer), _gridMovement(gridMovement), _gridLogic(gridLogic), _grid(grid),
      _progression(progression), _lockedPiecesInput(lockedPiecesInput), _lockedPiecesLogic(lockedPiecesLogic)
{}

GridController::~GridController() = default;

// ---- what every request shares ----

bool GridController::IsGameEnded() const
{
    // Running out of moves ends the game whatever the goals say. An incremental goal keeps it
    // going after all goals are collected, until the moves are gone.
    return _movesCount < 1 || (_goalTracker.AreAllGoalsCollected() && !_goalTracker.HasIncrementalGoal());
}

std::shared_ptr<const std::vector<LevelGoalData>> GridController::CopyGoals()
{
    auto goals = _goalCopies.Take();
    *goals = _goalTracker.GetGoals();
    return goals;
}

// Covers the board, the goals and the move count. The random generator, the locks and what was
// reported to the progression are not part of it, so Restore does not bring them back.
GridController::Before GridController::Backup() { return {_grid.Clone(), CopyGoals(), _movesCount}; }

void GridController::Restore(const Before& before)
{
    _grid.Revert(*before.Grid);
    _goalTracker.Revert(*before.Goals);
    _movesCount = before.Moves;
}

GridResult GridController::CreateGridResult(Change* root, GridCopy finalGrid, bool updateLastTree)
{
    // A win is reported only together with the end: with all goals collected, an incremental goal
    // and moves left, both flags are false. A null root is allowed and means that there is no
    // change to show.
    bool ended = IsGameEnded();
    return {Share(root), std::move(finalGrid), _movesCount, CopyGoals(), ended, ended && IsWin(), updateLastTree};
}

// A listener that fails must not cost the player a move.
void GridController::Tell(Topic<HistoryStep>& topic, const HistoryStep& step)
{
    try
    {
        topic.Publish(step);
    }
    catch (...)
    {
        Log::Exception(std::current_exception(), "recording a move");
    }
}

template <class Work> GridResult GridController::RunOrRollBack(Work&& work)
{
    // Opened before the backup, so it closes after Restore has run. The work has to return a
    // finished result, because its changes live in the memory of this request.
    Request request(_grid);
    Before before = Backup();
    try
    {
        return work();
    }
    catch (...)
    {
        Restore(before);
        throw;
    }
}

void GridController::Fill(Change* root)
{
    // Locks set during the move would otherwise hold pieces back while the board settles.
    _lockedPiecesLogic.Clear();
    // On the merge board nothing falls and nothing is shuffled.
    if (_gridLogic.GamePlayType() == GamePlayType::Merge) return;
    FillChange* fill = _gridMovement.Fill(root, true, true, IsGameEnded() && IsWin());
    // Checked only after the fill, since falling pieces may open a move. The shuffle hangs below
    // the fill in the tree, so it is shown after it.
    if (!HasMove()) _gridMovement.ShuffleAndFill(fill, false, true);
}

bool GridController::HasMove() { return !_gridAnalyzer.IsGridLocked(_grid); }

// ---- the starting board ----

void GridController::Build(int seed)
{
    // Seeding just before generating keeps earlier draws from influencing the board.
    _random.ChangeSeed(seed);
    GridOrganizer::GenerateGrid(*_levelData, _grid, _gridAnalyzer);
}

GridCopy GridController::StartLevel()
{
    // Without a root the first fill leaves no tree to show; the view gets the settled board.
    Fill(nullptr);
    _progression.OnLevelStarted(std::to_string(_levelData->Revision()), _levelData->Name);
    return _grid.Clone();
}

GridCopy GridController::GenerateGrid()
{
    Request request(_grid);
    // A high-risk level begins with a listed seed right away; other levels turn to the list only
    // when their first board offers no move.
    if (_levelData->HighRisk && !_trustedSeeds.empty()) _random.ChangeSeed(_random.Choose(_trustedSeeds));
    GridOrganizer::GenerateGrid(*_levelData, _grid, _gridAnalyzer);
    if (!HasMove())
    {
        // Each new seed is drawn from the generator that the last Build has just reseeded. When no
        // try offers a move the last board stays, and the fill in StartLevel shuffles it unless
        // this is a merge board.
        if (_trustedSeeds.empty())
            for (int i = 0; i < MostRandomSeeds && !HasMove(); ++i)
                Build(_random.Next(std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
        else
        {
            // Shuffling the list first varies which seed is tried first and still tries none of
            // its entries twice.
            _random.Shuffle(_trustedSeeds);
            for (size_t i = 0; i < _trustedSeeds.size() && !HasMove(); ++i) Build(_trustedSeeds[i]);
        }
    }
    return StartLevel();
}

GridCopy GridController::GenerateGrid(std::span<const std::string> overrideData, int moveCount)
{
    Request request(_grid);
    // Zero or less keeps the count that is already set.
    if (moveCount > 0) _movesCount = moveCount;
    if (!overrideData.empty())
    {
        auto level = std::make_unique<LevelData>(_levelData->Width, _levelData->Height);
        level->GridInit = _levelData->GridInit;
        // Entries run row by row: on a board 8 wide, entry 10 goes to x = 2, y = 1. Surplus
        // entries are ignored, and a name that is no cell type leaves the cell as the level has
        // it.
        for (size_t i = 0; i < overrideData.size() && i < size_t(level->Width * level->Height); ++i)
            if (auto type = ValueOf<GridCellType>(overrideData[i]))
                level->GridInit[i % size_t(level->Width)][i / size_t(level->Width)].Middle = *type;
        // Set before the move below, which frees an earlier override that _levelData may still
        // point to.
        _levelData = level.get();
        _overrideLevel = std::move(level);
        // The seeds were listed for the level's own layout and say nothing about the overridden
        // one.
        _trustedSeeds.clear();
    }
    GridOrganizer::GenerateGrid(*_levelData, _grid, _gridAnalyzer);
    if (!HasMove() && !_trustedSeeds.empty()) Build(_random.Choose(_trustedSeeds));
    return StartLevel();
}

GridCopy GridController::GenerateGridReplay()
{
    // All state of the last game is reset before the new board is generated; locks left over would
    // refer to pieces that are gone.
    _movesCount = _levelData->MoveCount();
    _random.ChangeSeed(Random().Next());
    _lockedPiecesInput.Clear();
    _lockedPiecesLogic.Clear();
    _grid.Restart();
    _goalTracker.Restart();
    return GenerateGrid();
}

// ---- the player's moves ----

// The player may be faster than the view: first the board takes back what will not be shown of the last move. A refused
// move still settles the board and ends the turn.
template <class Move> GridResult GridController::Play(HistoryStep step, PlayingTrees lastTrees, Move&& move)
{
    Request request(_grid);
    _gridMovement.SetStartOfTurn();
    // Taken before the last tree is reverted, so that a fault brings back the board just as the
    // previous move left it.
    Before before = Backup();
    Change* root = nullptr;
    GridCopy finalGrid;
    try
    {
        if (!lastTrees.empty())
        {
            step.LastChangeTree = lastTrees.back();
            // Only the newest tree is taken back, while all of them count for the locks below.
            _revert.Revert(_grid, _goalTracker, lastTrees.back().get());
        }
        if (!IsGameEnded())
        {
            // Pieces that the view is still moving are locked for the player. This comes after the
            // revert and before the move, which consults these locks.
            _lockedPiecesInput.PopulateByTree(lastTrees);
            _lockedPiecesLogic.Clear();
            move(root, before);
        }
        // Nothing was done, because the game has ended or the move was refused. The fill and the
        // state changes still need a root to hang from.
        if (!root) root = _grid.New<NothingChange>();
        Fill(root);
        // Something may move back at the end of the turn, so the board has to settle a second
        // time.
        if (BackwardMoveChange* back = _gridMovement.SetEndOfTurn())
        {
            root->Add(back);
            Fill(root);
        }
        // Comes after the last fill, so that states change once on the settled board and the copy
        // below includes them.
        PieceStateController::ChangeAllStates(_grid, *root);
        finalGrid = _grid.Clone();
    }
    catch (...)
    {
        Log::Exception(std::current_exception(), "playing a move");
        return TakeBack(before, step, lastTrees, root);
    }
    // Told after the copy is made and outside the try block, so that listeners hear of a move only
    // when it stands.
    Tell(LogicCalculated, step);
    return CreateGridResult(root, std::move(finalGrid), true);
}

// After a fault the board stands as before the move; only the states of pieces go on.
GridResult GridController::TakeBack(
    const Before& before, const HistoryStep& step, PlayingTrees lastTrees, Change* unfinished)
{
    Restore(before);
    _lockedPiecesInput.PopulateByTree(lastTrees);  // a power-up may have locked the whole board
    try
    {
        // The half-built tree serves only as a place to hang the state changes; it is not
        // returned.
        PieceStateController::ChangeAllStates(_grid, unfinished ? *unfinished : *_grid.New<NothingChange>());
    }
    catch (...)
    {
        Log::Exception(std::current_exception(), "changing states after a failed move");
    }
    GridCopy finalGrid = _grid.Clone();
    Tell(LogicFault, step);
    // The null root and the false flag tell the caller that there is no new tree to take the place
    // of the last one.
    return CreateGridResult(nullptr, std::move(finalGrid), false);
}

GridResult GridController::Swap(Vector2Int from, Vector2Int to, PlayingTrees lastTrees)
{
    // Refused before Play begins, so unlike a swap that Drag rejects it neither fills the board
    // nor ends the turn.
    if (_lockedPiecesInput.IsLocked(from) || _lockedPiecesInput.IsLocked(to))
        return CreateGridResult(nullptr, _grid.Clone(), false);
    return Play({from, to, {}, {}}, lastTrees, [&](Change*& root, const Before& atStart) {
        // If a tree was reverted, the backup from the start of the turn is older than the board as
        // it stands now. Restoring it would undo the revert as well, so a fresh one is made.
        Before before = lastTrees.empty() ? atStart : Backup();
        try
        {
            // A move is spent only when the swap is accepted.
            if (_gridLogic.Drag(from, to, root)) --_movesCount;
        }
        catch (...)  // the swap goes on as a refused one
        {
            Log::Exception(std::current_exception(), "swapping " + from.ToString() + " and " + to.ToString());
            Restore(before);
            // A null root makes Play treat this as a refused move. The locks are filled again
            // because Restore does not cover them.
            root = nullptr;
            _lockedPiecesInput.PopulateByTree(lastTrees);
        }
    });
}

GridResult GridController::Click(Vector2Int coord, std::optional<PowerUpType> powerup, PlayingTrees lastTrees)
{
    if (_lockedPiecesInput.IsLocked(coord)) return CreateGridResult(nullptr, _grid.Clone(), false);
    // A click counts as a step whose two ends are the same cell.
    return Play({coord, coord, powerup, {}}, lastTrees, [&](Change*& root, const Before&) {
        bool isMerge = _gridLogic.GamePlayType() == GamePlayType::Merge;
        if (powerup)
        {
            UsePowerUp(*powerup, coord, root);
            // The root is still null when the power-up struck nothing, and then the board stays
            // unlocked. A power-up costs no move either way.
            if (root && !isMerge) _lockedPiecesInput.LockGrid(_grid);
        }
        else if (!isMerge) Tap(coord, root);
        else if (_gridLogic.Click(coord, root)) --_movesCount;
    });
}

bool GridController::DamageByPowerUp(Cell* cell, PieceInstanceId damager, Change& root)
{
    ChangeList changes = _grid.Changes().List();
    _pieceDestroyer.Damage(cell, {.Type = DamageType::PowerUp, .Damager = damager}, changes);
    root.AddRange(changes);
    return !changes.empty();  // a struck booster has an empty entry: it goes off with the fill
}

// One that strikes nothing was not used: the player keeps it, and may choose another cell.
void GridController::UsePowerUp(PowerUpType powerup, Vector2Int coord, Change*& root)
{
    // Shuffle is the last valid kind. The exception is caught in Play, which restores the board.
    if (powerup > PowerUpType::Shuffle) throw std::out_of_range("no such power-up: " + NameOf(powerup) + " (powerup)");
    // A shuffle needs no target, so the coordinate is ignored and it counts as used in any case.
    if (powerup == PowerUpType::Shuffle)
    {
        _progression.OnPowerUpUsed(powerup);
        root = _grid.New<NothingChange>();
        _gridMovement.ShuffleAndFill(root, true, true);
        return;
    }
    // Made up front so that hits can be added to it, but it becomes the root only if one of them
    // struck something.
    auto* use = _grid.New<PowerUpChange>(powerup, coord);
    const bool isUsed = powerup == PowerUpType::Row ? PowerUpHorizontal(*use, coord)
                        : powerup == PowerUpType::Column
                            ? PowerUpVertical(*use, coord)
                            : DamageByPowerUp(_grid.GetCell(coord), PieceInstanceId::None, *use);
    if (!isUsed) return;
    _progression.OnPowerUpUsed(powerup);
    root = use;
}

bool GridController::PowerUpHorizontal(Change& root, Vector2Int coord)
{
    // One damager for the whole row marks its hits as coming from the same strike.
    PieceInstanceId damager = _pieceDestroyer.GetNewDamager();
    bool isUsed = false;
    // The |= does not short-circuit, so the remaining cells are still struck after the first
    // success.
    for (int x = 0; x < _grid.Width; ++x) isUsed |= DamageByPowerUp(_grid.GetCell(x, coord.Y), damager, root);
    return isUsed;
}

bool GridController::PowerUpVertical(Change& root, Vector2Int coord)
{
    // As in a row, the cells share one damager.
    PieceInstanceId damager = _pieceDestroyer.GetNewDamager();
    bool isUsed = false;
    for (int y = 0; y < _grid.Height; ++y) isUsed |= DamageByPowerUp(_grid.GetCell(coord.X, y), damager, root);
    return isUsed;
}

void GridController::Tap(Vector2Int coord, Change*& root)
{
    Cell* cell = _grid.GetCell(coord);
    PieceData* piece = cell ? cell->Middle() : nullptr;
    if (!piece || _lockedPiecesInput.IsLocked(piece)) return;
    // Launching a booster in place costs a move, while merely hitting a piece, as below, is free.
    if (piece->Type == PieceType::Booster && piece->Booster() && piece->CanLaunchInPlace)
    {
        root = _boosterLauncher.Launch(*piece);
        --_movesCount;
    }
    else if (piece->IsHittable)
    {
        // Records the hit for the view and damages nothing. A piece that belongs to a larger one
        // shows the hit on its owner too.
        root = _grid.New<HitChange>(piece->Pointer());
        if (const PieceData* owner = _grid.GetRootOf(*piece)) root->Add(_grid.New<HitChange>(owner->Pointer()));
    }
}

// ---- gifts ----

GridData::CellList GridController::GetNormalCells()
{
    // The list lies in the memory of the request and must not be kept beyond it.
    GridData::CellList cells = _grid.Changes().List<Cell*>();
    for (Cell& cell : _grid.GetNormalCells()) cells.push_back(&cell);
    return cells;
}

// A cell with a normal piece, or else one of the lowest empty ones. Null when there is neither.
Cell* GridController::DrawCellForBooster()
{
    GridData::CellList cells = GetNormalCells();
    if (cells.empty()) cells = _grid.GetLowestEmptyCells();
    return cells.empty() ? nullptr : _random.Choose(cells);
}

// The booster takes the place of the piece in the cell. Null when there is no such booster.
MergeChange* GridController::PlaceBooster(PieceId id, Cell& cell)
{
    PieceData* replaced = cell.Middle();
    auto merged = _grid.Changes().List<PiecePointer>();
    if (replaced) merged.push_back(replaced->Pointer());
    // The slot has to be empty before the booster is created in it.
    cell.RemovePiece(PieceLayer::Middleground);
    const PieceData* booster = _grid.CreatePiece(id, cell.Coord);
    if (!booster)
    {
        // No such booster: the old piece goes back, and the cell is as it was.
        if (replaced) cell.AddPiece(*replaced);
        return nullptr;
    }
    // Forgotten only once the booster exists, since until then the piece may have to return.
    if (replaced) _grid.Forget(*replaced);
    return _grid.New<MergeChange>(NewPieceData::FromPiece(*booster), merged, true);
}

// The next piece in line for hits of the removed kind takes one.
void GridController::PassOnDamage(const PieceData& removed, Change& change)
{
    PieceData* next = _goalTracker.GetDamagePerGoal(_grid, removed.Id);
    if (!next) return;
    // Ties the hit to the piece that takes it, so that the view can show where the removed one
    // counted.
    change.AddGoal(removed.Id, 1, next->UniqueId);
    ChangeList changes = _grid.Changes().List();
    _pieceDestroyer.Damage(
        *next, {.Type = DamageType::SpecificPieceMatch, .By = removed.Id, .Damager = removed.UniqueId}, changes);
    change.AddRange(changes);
}

GridResult GridController::AddBooster(std::span<const PieceId> data, bool isSeabird)
{
    if (data.empty()) return CreateGridResult(nullptr, _grid.Clone(), false);
    return RunOrRollBack([&] {
        Change* root = nullptr;
        std::vector<std::string> names;
        for (PieceId id : data)
        {
            // A bad entry is skipped and the others are still given, whereas a lack of cells ends
            // the loop, as later boosters would find none either.
            if (id == PieceId::None)
            {
                Log::Error("Booster at start cant be PieceId.None");
                continue;
            }
            Cell* cell = DrawCellForBooster();
            if (!cell)
            {
                Log::Error("Failed to find cell to generate game start boosters");
                break;
            }
            // Read before PlaceBooster takes it off the board. It stays readable until the request
            // ends, which PassOnDamage relies on.
            const PieceData* replaced = cell->Middle();
            MergeChange* change = PlaceBooster(id, *cell);
            if (!change) continue;
            (isSeabird ? change->IsSeabirdGift : change->IsStartBooster) = true;
            if (replaced) PassOnDamage(*replaced, *change);
            // The first change becomes the root and later ones its children; if no booster was
            // placed the root stays null.
            if (root) root->Add(change);
            else root = change;
            names.push_back(NameOf(id));
        }
        // Names only the boosters that were really placed.
        _progression.BoostersOnStart(names);
        return CreateGridResult(root, _grid.Clone(), true);
    });
}

GridResult GridController::AddExtraMove(const ExtraMovesData& data, int level, int lastLevelLostCount)
{
    _progression.OnExtraMovesBuyed();
    // Added before the backup is made, so a fault while placing the rewards does not take these
    // moves away again.
    _movesCount += data.GetMoveCount(level, lastLevelLostCount);
    if (data.Rewards.empty()) return CreateGridResult(nullptr, _grid.Clone(), false);
    return RunOrRollBack([&] {
        Change* root = nullptr;
        for (const auto& [id, count] : data.Rewards)
            for (int i = 0; i < count; ++i)
            {
                Cell* cell = DrawCellForBooster();
                MergeChange* change = cell ? PlaceBooster(id, *cell) : nullptr;
                // A reward without a cell or a booster is left out, and the remaining ones are
                // still tried.
                if (!change) continue;
                if (root) root->Add(change);
                else root = change;
            }
        return CreateGridResult(root, _grid.Clone(), true);
    });
}

// ---- after a win ----

GridResult GridController::ConsumeOneRemainingMove()
{
    // Both checks come before the backup, so a wrong call throws without having changed anything.
    if (!IsWin()) throw std::logic_error("Cannot consume remaining moves when game is not won");
    if (!IsGameEnded()) throw std::logic_error("Cannot consume remaining moves when game is not ended");
    return RunOrRollBack([&] {
        Change* root = _grid.New<GameWinChange>();
        // With no moves left the board is still filled and a result returned, just without a
        // rocket.
        if (_movesCount >= 1)
        {
            --_movesCount;
            if (GridData::CellList cells = GetNormalCells(); !cells.empty())
            {
                // The cell is drawn before the kind of rocket; swapping the two draws would change
                // what a seed yields.
                const Cell& cell = *cells[size_t(_random.Next(int(cells.size())))];
                PieceId rocket = _random.Next(2) == 0 ? PieceId::RocketHorizontal : PieceId::RocketVertical;
                root->Add(_grid.DeletePiece(cell.Middle()->Pointer(), rocket));
            }
        }
        Fill(root);
        return CreateGridResult(root, _grid.Clone(), true);
    });
}

static int GetCoins(PieceId booster)
{
    // Kinds without a value here, such as combined boosters, bring no coins after the first pass.
    switch (booster)
    {
    case PieceId::Bomb: return 4;
    case PieceId::RocketHorizontal:
    case PieceId::RocketVertical: return 2;
    case PieceId::Propeller: return 1;
    case PieceId::Disco: return 5;
    default: return 0;
    }
}

// A coin for everything that goes with the boosters that are left; later ones are worth what their kind says.
static int AddCoins(LaunchChange& launch, PieceId kind, bool isFirstPass)
{
    // In the first pass a bomb whose tree holds 9 destroy changes brings 9 coins, one attached to
    // each. In a later pass it brings a flat 4, attached to the launch itself.
    if (!isFirstPass)
    {
        if (int coins = GetCoins(kind)) launch.AddGoal(PieceId::Coin, coins);
        return GetCoins(kind);
    }
    int coins = 0;
    launch.ForAllSubChanges([&](Change& change) {
        if (change.Type != ChangeType::Destroy) return;
        change.AddGoal(PieceId::Coin, 1);
        ++coins;
    });
    return coins;
}

// False when there was nothing to launch.
bool GridController::LaunchAllBoosters(GameWinChange& root, bool isFirstPass)
{
    bool hasLaunched = false;
    for (Cell& cell : _grid.GetCells())
    {
        PieceData* piece = cell.Middle();
        // The board changes while this loop runs, so each cell is looked at afresh, and boosters
        // already set off by an earlier launch are passed over.
        if (!piece || piece->Type != PieceType::Booster || (piece->Booster() && piece->IsLaunched)) continue;
        if (_lockedPiecesLogic.IsLocked(piece)) continue;  // an earlier booster of this pass has just uncovered it
        // Kept because the launch may change the piece, and the coins depend on what it was
        // before.
        PieceId kind = piece->Id;
        LaunchChange* launch = _boosterLauncher.Launch(*piece);
        if (!launch)
        {
            Log::Error("Failed to launch end game booster at {0}, {1}", cell.Coord.X, cell.Coord.Y);
            continue;
        }
        hasLaunched = true;
        root.CoinsCollected += AddCoins(*launch, kind, isFirstPass);
        root.Add(launch);
    }
    return hasLaunched;
}

GridResult GridController::LaunchRemainingBoosters()
{
    return RunOrRollBack([&] {
        // The first pass consults these locks before any fill has run; for later passes the fill
        // clears them.
        _lockedPiecesLogic.Clear();
        auto* root = _grid.New<GameWinChange>();
        // The fill between passes lets boosters fall into place for the next one. The loop ends
        // with the first pass that launches nothing, or after ten.
        for (int pass = 0; pass < MostFinalPasses && LaunchAllBoosters(*root, pass == 0); ++pass) Fill(root);
        return CreateGridResult(root, _grid.Clone(), true);
    });
}

// ---- the merge board, and hints ----

std::optional<GridResult> GridController::AddMergePiece(PieceId id)
{
    if (_gridLogic.GamePlayType() != GamePlayType::Merge) return {};
    Request request(_grid);
    // Anything but a created piece, null included, means that none was added, and no move is
    // spent.
    auto* created = As<CreatePieceChange>(_gridLogic.AddPiece(id));
    if (!created) return {};
    --_movesCount;
    GridCopy finalGrid = _grid.Clone();
    // The step has the new piece's cell as both of its ends.
    Tell(LogicCalculated, {created->Piece.Index, created->Piece.Index, {}, {}});
    return CreateGridResult(created, std::move(finalGrid), true);
}

void GridController::GetHint(std::vector<HintCoordinate>& hints) { _gridAnalyzer.GetHint(_grid, hints); }
}  // namespace Core
