/*
 * Runs the board of a level: builds its cells, draws the kinds that columns spawn, creates and
 * deletes pieces with their parts, and answers searches for cells. Restart lays out empty cells
 * and resets weights, fixed sequences and generators. Later spawns go through
 * GetNormalPieceForColumn, which advances only its own column's state, and end in Create.
 * DeletePiece takes a piece and its children out again and gathers what follows in a change. Init
 * has to come before a deletion that produces one, and BeginRequest starts a new memory for
 * changes and cell lists.
 */
#include "Board/Grid/GridData.h"
#include "Board/Grid/LockedPieces.h"
#include "Board/Level/GoalTracker.h"
#include "Board/Pieces/Catalogues.h"
#include "Board/Rules/InstantiateOnDestroyController.h"
#include "Board/Utility/AliasSelector.h"
#include "Engine/Base/Log.h"
#include <algorithm>
#include <bitset>

namespace Core
{
// With a seed of 100, column 3 starts from 3 * 30 + 100 = 190. The sum is made unsigned, so a
// large seed wraps round instead of overflowing an int.
static constexpr unsigned SeedStepPerColumn = 30;

// ByPriority runs parallel to SpacePriorities, so a WeightState from 0 is an index into both.
struct GridData::Selectors
{
    AliasSelector Uniform;
    std::vector<AliasSelector> ByPriority;
};

GridData::GridData(const ItemsDataCollection& itemsDataCollection, const ItemsCollection& itemsCollection,
    const ItemsData& itemsData, LogicRandom& logicRandom, const LevelData& levelData,
    LockedPiecesInput& lockedPiecesInput, LockedPiecesLogic& lockedPiecesLogic, GoalTracker& goalTracker,
    Topic<OnRandomSeedUpdated>& seeded, const IdPrioritizingData& prioritizingData, InstanceNumbers& numbers)
    : _itemsDataCollection(itemsDataCollection), _itemsCollection(itemsCollection), _itemsData(itemsData),
      _logicRandom(logicRandom), _levelData(levelData), _lockedPiecesInput(lockedPiecesInput),
      _lockedPiecesLogic(lockedPiecesLogic), _goalTracker(goalTracker), _prioritizingData(prioritizingData),
      _numbers(numbers)
{
    BeginRequest();
    seeded.Subscribe(_life.Token(), [this](const OnRandomSeedUpdated&) { SeedColumns(); });
    Restart();
}

// The seed handler captures this, so its subscription must not outlive the board.
GridData::~GridData() { _life.Cancel(); }

void GridData::Init(PieceDestroyer& pieceDestroyer)
{
    // DeletePiece follows this pointer without a check, so the board can delete pieces fully only
    // once this is set.
    _instantiateOnDestroyController = std::make_unique<InstantiateOnDestroyController>(*this, _logicRandom,
        pieceDestroyer, _itemsDataCollection, _goalTracker, _lockedPiecesLogic, _lockedPiecesInput);
}

// ---- layout and spawns ----

void GridData::Restart()
{
    SetSpawnablePieces();
    BuildCells();
    // Counted from the level's layout, because the new cells hold no pieces yet: a normal middle
    // with nothing on top counts as one.
    _availableSpace = 0;
    for (const auto& column : _levelData.GridInit)
        for (const GridInitData& cell : column)
            _availableSpace += !cell.IsNull() && cell.Middle == GridCellType::Normal && cell.Top == GridCellType::None;
    _fixedColumnsIndices.assign(size_t(Width), 0);
    SeedColumns();
}

// Unlike Restart, this resets neither the generators nor the fixed sequences nor the weights, so
// the columns go on spawning from where they were.
void GridData::ClearGrid()
{
    _goalTracker.OnClearGrid();
    BuildCells();
}

void GridData::BuildCells()
{
    // Pieces and Cell pointers taken before this point are stale afterwards.
    ++Layout;
    Width = _levelData.Width;
    Height = _levelData.Height;
    _pieces.Clear();
    _cells.clear();
    _cells.reserve(size_t(Width * Height));
    // The loops must run column by column, since GetCell looks for a cell at x * Height + y: with
    // a height of 9, (2, 3) is element 21.
    for (int x = 0; x < Width; ++x)
        for (int y = 0; y < Height; ++y)
        {
            const GridInitData& init = *_levelData.GetCell({x, y});
            // A dropping cell becomes a null cell too, as the constructor of Cell joins both
            // flags.
            _cells.emplace_back(
                Vector2Int{x, y}, init.IsNull(), init.Middle == GridCellType::DroppingCell, _pieces.Memory());
        }
}

// Each column draws from a generator of its own, so that it does not matter in which order they are served.
void GridData::SeedColumns()
{
    _randomStatesPerColumn.resize(size_t(Width));
    for (int column = 0; column < Width; ++column)
        _randomStatesPerColumn[size_t(column)] = Random::GetInitialRandomStateForSeed(
            int(unsigned(column) * SeedStepPerColumn + unsigned(_logicRandom.Seed)));
}

void GridData::SetSpawnablePieces()
{
    WeightState = UniformWeightState;
    // The weight state is reset on every call, but the selectors are built once and do not follow
    // later changes of the level's kinds or weights.
    if (_selectors) return;
    _selectors = std::make_unique<Selectors>();
    std::vector<float> weights(_levelData.SpawnablePieces.size(), 1);
    _selectors->Uniform = AliasSelector(weights);
    for (const SpacePriorityWeight& priority : _prioritizingData.SpacePriorities)
    {
        // Kinds past the end of a priority's list get no weight: with three kinds and the list {5,
        // 2} the weights are 5, 2 and 0.
        for (size_t i = 0; i < weights.size(); ++i) weights[i] = i < priority.Weight.size() ? priority.Weight[i] : 0;
        _selectors->ByPriority.emplace_back(weights);
    }
}

void GridData::CaculateSpace(bool reCaculate)
{
    if (_levelData.BoosterOnSecondMove || _levelData.BonusLevel) return;
    SetSpawnablePieces();
    // Without a recount the number from Restart or from the last recount stands. If no priority
    // fits it, the uniform state set above remains.
    if (reCaculate) _availableSpace = int(std::ranges::count_if(_cells, IsNormal));
    if (auto index = _prioritizingData.GetIndex(_availableSpace)) WeightState = *index;
}

void GridData::CaculateSpace(int madeCount)
{
    if (_levelData.BoosterOnSecondMove || _levelData.BonusLevel) WeightState = NewPieceData::NoWeightState;
    else if (auto index = _prioritizingData.GetIndex(madeCount))
    {
        size_t weights = _prioritizingData.SpacePriorities[size_t(*index)].Weight.size();
        // An entry is taken only if its weight list is longer than the last limit: at a limit of
        // 4, an entry with 4 weights leaves the state alone and one with 5 replaces it.
        if (_lastLimitCount >= weights) return;
        _lastLimitCount = weights;
        WeightState = *index;
    }
    else WeightState = UniformWeightState;
}

const LevelGoalData* GridData::FindGoal(PieceId id) const
{
    auto goal = std::ranges::find(_levelData.Goals, id, &LevelGoalData::Id);
    return goal == _levelData.Goals.end() ? nullptr : &*goal;
}

// The goal that limits how many pieces of a kind come: the first goal among the kinds it turns into, if it is a limited
// one. The path gets those kinds.
const LevelGoalData* GridData::FindLimitedGoal(PieceId id, std::bitset<256>& path)
{
    if (_levelData.Goals.empty()) return nullptr;
    while (!path[size_t(id)])  // else they turn into one another
    {
        // Marked before the goal is looked up, so the goal's own kind is in the path as well: if A
        // turns into B and B is the limited goal, the path holds A and B. It has to come in empty,
        // or a kind already marked ends the search at once.
        path.set(size_t(id));
        if (const LevelGoalData* goal = FindGoal(id)) return goal->LimitedBuild ? goal : nullptr;
        const PieceTemplate* kind = GetPieceData(id);
        if (!kind || !kind->InstantiateOnDestroy || kind->InstantiateOnDestroy->PieceIdBound == PieceId::None) break;
        id = kind->InstantiateOnDestroy->PieceIdBound;
    }
    return nullptr;
}

// Of a limited kind no more may stand on the board than are still needed.
bool GridData::IsValidPieceToCreate(PieceId id)
{
    std::bitset<256> path;
    const LevelGoalData* goal = FindLimitedGoal(id, path);
    if (!goal) return true;
    int remaining = _goalTracker.GetRemainingGoal(goal->Id);
    // Every kind on the path counts, since it will turn into the goal. With 3 still needed and 2
    // standing in middle slots one more may come; with 3 standing none may.
    return remaining > 0 && remaining > std::ranges::count_if(_cells, [&](const Cell& cell) {
        return !cell.IsNull() && cell.Middle() && path[size_t(cell.Middle()->Id)];
    });
}

// A rollback names the kind that it has recorded. That kind came by the same draws, and only a limited kind can have
// been refused before it, so the board need not be counted again.
PieceId GridData::GetNormalPieceForColumn(
    int column, bool useFixedColumns, bool isGameEnded, std::optional<PieceId> recorded)
{
    // A reference, so that every draw moves the column's stored generator on. A replay depends on
    // the same number of draws in the same order.
    RandomState& state = _randomStatesPerColumn[size_t(column)];
    auto entryOf = [column](const auto& columns) {
        return size_t(column) < columns.size() ? std::span(columns[size_t(column)]) : std::span<const PieceId>();
    };

    // The end of the game takes precedence and leaves the fixed sequence where it is.
    if (std::span kinds = std::span(_levelData.EndGamePieces); isGameEnded && !kinds.empty())
        return kinds[size_t(Random::Next(state, 0, int(kinds.size())))];

    int& fixed = _fixedColumnsIndices[size_t(column)];
    // The index advances only when a fixed kind is handed out. Such a kind uses no random number
    // and is not checked against limited goals.
    if (std::span kinds = entryOf(_levelData.PredefinedPieceSpawn); useFixedColumns && size_t(fixed) < kinds.size())
        return kinds[size_t(fixed++)];

    // A list of the column's own replaces the level's list and its weights; each entry in it is
    // equally likely.
    std::span<const PieceId> kinds = entryOf(_levelData.ColumnSpawnablePieces);
    const AliasSelector* selector = nullptr;
    if (kinds.empty())
    {
        kinds = _levelData.SpawnablePieces;
        selector = WeightState < 0 ? &_selectors->Uniform : &_selectors->ByPriority[size_t(WeightState)];
        // A priority whose selector is empty falls back to equal chances. If those are empty too,
        // there is nothing to spawn.
        if (selector->IsEmpty()) selector = &_selectors->Uniform;
        if (selector->IsEmpty()) return PieceId::None;
    }
    auto draw = [&] {
        return kinds[selector ? selector->At(float(Random::Unit(state)))
                              : size_t(Random::Next(state, 0, int(kinds.size())))];
    };
    // In a replay only a limited kind other than the recorded one is refused. If L was refused and
    // then R came, the replay draws L, refuses it again and reaches R. An unlimited kind in
    // between is accepted, which shows the caller that the draws have parted.
    auto isValid = [&](PieceId kind) {
        std::bitset<256> path;
        return recorded ? kind == recorded || !FindLimitedGoal(kind, path) : IsValidPieceToCreate(kind);
    };
    PieceId kind = draw();
    if (isValid(kind)) return kind;

    // What is allowed does not change while drawing: draw again only if there is something to find.
    bool isAnyValid = false;
    // Kinds that the selector cannot give are left out; if only such a kind were allowed, the
    // redrawing below would never end.
    for (size_t i = 0; i < kinds.size() && !isAnyValid; ++i)
        isAnyValid = (!selector || selector->CanAnswer(i)) && isValid(kinds[i]);
    while (isAnyValid && !isValid(kind)) kind = draw();
    // When nothing is allowed, the first draw stands although it was refused, so the column still
    // gets a piece.
    return kind;
}

PieceData* GridData::CreatePieceForColumn(
    Vector2Int coord, bool usePredefinedPieces, bool isGameEnded, std::optional<PieceInstanceId> instanceId)
{
    PieceId id = GetNormalPieceForColumn(coord.X, usePredefinedPieces, isGameEnded);
    const PieceTemplate* kind = GetPieceData(id);
    if (!kind) Log::Info("PieceId: " + NameOf(id));
    // An unknown kind gives null here, but the column's state has moved on all the same.
    return Create(kind, coord, instanceId);
}

PieceId GridData::RecreatePieceForColumn(const NewPieceData& piece, bool isGameEnded)
{
    const PieceId drawn = GetNormalPieceForColumn(piece.Index.X, true, isGameEnded, piece.Id);
    // Created only if the draw leads to the recorded kind. Otherwise the board gets no piece, and
    // the caller can tell by comparing the returned kind; the column's state has advanced in both
    // cases.
    if (drawn == piece.Id) Create(GetPieceData(piece.Id), piece.Index, piece.InstanceId);
    return drawn;
}

// ---- creating and deleting ----

const PieceTemplate* GridData::GetPieceData(PieceId id) { return _itemsDataCollection.GetPieceData(id); }

bool GridData::IsBlock(PieceId id, PieceLayer layer)
{
    return (id == PieceId::BlockBot && layer == PieceLayer::Background) ||
           (id == PieceId::BlockMid && layer == PieceLayer::Middleground) ||
           (id == PieceId::BlockTop && layer == PieceLayer::Forground);
}

PieceInstanceId GridData::NewInstanceId()
{
    // Pieces may bring their own numbers through Create, so a new number can already be taken on
    // the board.
    PieceInstanceId id = _numbers.New();
    while (IsValid(id)) id = _numbers.New();
    return id;
}

PieceData* GridData::Create(const PieceTemplate* kind, Vector2Int index, std::optional<PieceInstanceId> instanceId,
    PieceData* parent, std::span<const int> rootDamagers)
{
    if (!kind) return nullptr;
    // A requested number is used only while it is free. A caller that needs the number should read
    // it from the piece.
    PieceInstanceId id = instanceId && !IsValid(*instanceId) ? *instanceId : NewInstanceId();
    PieceData& piece = _pieces.New(*kind);
    piece.UniqueId = id;
    // Linked both ways: DeletePiece goes down through the children, and a part finds its root
    // through RootPiece.
    if (parent)
    {
        piece.RootPiece = parent->UniqueId;
        parent->AddChild(id);
    }
    if (piece.Damage())
        for (int damager : rootDamagers) piece.AddDamager(damager);

    Cell* cell = GetCell(index);
    if (!cell) throw std::runtime_error("Could not create piece " + NameOf(kind->Id) + " at " + index.ToString());
    if (const BoosterData* booster = piece.Booster(); booster && booster->AutoLaunch)
    {
        if (booster->AutoLaunchTimer < 1) piece.LaunchNow();
        else piece.LaunchAfterDrop(booster->AutoLaunchTimer);
    }
    // AddPiece throws when the slot is taken. Entering the piece in the store only afterwards
    // keeps lookups from finding one that lies in no cell.
    cell->AddPiece(piece);
    _pieces.Enter(piece);

    // The piece itself covers offset (0, 0). A size of 2 by 2 adds three parts, at (0, 1), (1, 0)
    // and (1, 1).
    if (kind->Size != Vector2Int{1, 1} && !kind->ShowChildren)
        for (int x = 0; x < kind->Size.X; ++x)
            for (int y = 0; y < kind->Size.Y; ++y)
                if (x || y) CreateFakePiece(*kind, index, piece, x, y);
    if (piece.Damage() && Has(piece.AcceptedDamage(), DamageType::SpecificPieceMatch))
        _goalTracker.AddDamagePerGoal(piece);
    return &piece;
}

PieceData* GridData::CreatePiece(
    PieceId id, Vector2Int index, std::optional<PieceInstanceId> instanceId, std::span<const int> rootDamagers)
{
    // Here a failure, be it an unknown kind, a full slot or a place off the board, ends as a log
    // entry and null. The overloads for a cell type and for NewPieceData let exceptions through.
    try
    {
        const PieceTemplate* kind = GetPieceData(id);
        if (!kind) throw std::runtime_error("Null piece returned from ItemDataCollection. Requested Id: " + NameOf(id));
        if (kind->Id != id)
            throw std::runtime_error("Wrong piece returned from ItemDataCollection. Requested Id: " + NameOf(id) +
                                     ", Received Id: " + NameOf(kind->Id));
        return Create(kind, index, instanceId, nullptr, rootDamagers);
    }
    catch (const std::exception& error)
    {
        Log::Error(error.what());
        return nullptr;
    }
}

void GridData::CreatePiece(GridCellType type, int x, int y)
{
    const PieceTemplate* kind = _itemsDataCollection.GetPieceData(type);
    if (!kind)
    {
        Log::Error(NameOf(type));
        throw std::runtime_error("There is no piece for the cell type " + NameOf(type));
    }
    if (!EqualsTo(kind->Id, type)) Log::Error("PieceId3: " + NameOf(type));
    Create(kind, {x, y}, {});
}

void GridData::CreatePiece(const NewPieceData& data)
{
    // If the parent is no longer on the board, the piece is created without a root.
    PieceData* parent = data.ParentInstanceId ? Find(*data.ParentInstanceId) : nullptr;
    Create(GetPieceData(data.Id), data.Index, data.InstanceId, parent);
}

PieceData* GridData::CreatePiece(Shapes shape, Vector2Int index)
{
    // MakesBooster has found the shape in the map, so at() does not throw.
    return MakesBooster(shape) ? CreatePiece(_itemsData.BoosterShapePrefabs.at(shape), index) : nullptr;
}

bool GridData::MakesBooster(Shapes shape) const
{
    auto booster = _itemsData.BoosterShapePrefabs.find(shape);
    return booster != _itemsData.BoosterShapePrefabs.end() && _itemsCollection.Contains(booster->second);
}

PieceData& GridData::CreateFakePiece(
    const PieceTemplate& kind, Vector2Int index, PieceData& parentPiece, int xOffset, int yOffset)
{
    Vector2Int coord = index + Vector2Int{xOffset, yOffset};
    Cell* cell = GetCell(coord);
    if (!cell) throw std::runtime_error("Could not create piece " + NameOf(kind.Id) + " at " + coord.ToString());
    PieceData& piece = _pieces.New(kind);
    piece.UniqueId = NewInstanceId();
    // Overrides the layer of the kind: parts lie in the middle slot even when their root lies
    // elsewhere, and fail if that slot is taken.
    piece.Layer = PieceLayer::Middleground;
    piece.RootPiece = parentPiece.UniqueId;
    parentPiece.AddChild(piece.UniqueId);
    cell->AddPiece(piece);
    _pieces.Enter(piece);
    return piece;
}

DestroyChange* GridData::DeletePiece(
    const PiecePointer& pointer, std::optional<PieceId> overrideInstantiateOnDestroy, bool comingFromParent)
{
    if (!IsValid(pointer)) throw std::runtime_error("Pointer " + pointer.ToString() + " is invalid");
    PieceData& piece = (*this)[pointer.Id];
    // Read before the removal below, which sets the piece's Coord to (-1, -1); the follow-up still
    // needs the place.
    Vector2Int coord = pointer.Index.value_or(piece.Coord);
    Cell* cell = GetCell(coord);
    if (!cell) return nullptr;
    // The slot is freed first, since a cell refuses a second piece in the same slot and the
    // follow-up may create one there.
    cell->RemovePiece(pointer.Id);
    if (comingFromParent) _lockedPiecesLogic.Lock(coord, false);

    if (piece.HasRoot() && !piece.IsDamagableIndividual())
    {
        const PieceData* root = GetRootOf(piece);
        if (!root) Log::Error("there is parent but not in _pieceMap " + NameOf(piece.Id));
        // A part that cannot be damaged by itself, and whose root makes its parts automatically or
        // is gone, just vanishes. Null then means no change to report, not that the deletion
        // failed.
        if (!root || root->Template->AutoGenerateChild)
        {
            _pieces.Remove(piece);
            return nullptr;
        }
    }
    auto* change = New<DestroyChange>(pointer);
    change->PiecesToCreate.emplace(&Changes());
    for (size_t i = 0; i < piece.ChildrenPieces().size(); ++i)
    {
        PieceInstanceId child = piece.ChildrenPieces()[i];
        // A child may have been destroyed before its parent, as its number stays in the list.
        if (!IsValid(child)) continue;
        if (DestroyChange* childChange = DeletePiece({child, {}}, {}, true))
        {
            childChange->ForceDestroy = true;
            change->Add(childChange);
        }
    }
    // Only after the children: each looks up its root in the store, and without it a part would be
    // logged as an orphan and lose its change.
    _pieces.Remove(piece);
    _instantiateOnDestroyController->InstantiateOnDestroy(
        overrideInstantiateOnDestroy, coord, piece, *change, comingFromParent);
    return change;
}

void GridData::Swap(Cell& c1, Cell& c2, PieceLayer layer)
{
    // Both are taken out before either is put in, because a cell accepts neither a second piece in
    // a slot nor one that still belongs elsewhere. With one side empty this is a plain move; in
    // the sky only the oldest pieces trade places.
    PieceData* piece1 = c1.RemovePiece(layer);
    PieceData* piece2 = c2.RemovePiece(layer);
    if (piece2) c1.AddPiece(*piece2);
    if (piece1) c2.AddPiece(*piece1);
}

void GridData::Swap(Vector2Int index1, Vector2Int index2, PieceLayer layer)
{
    Cell *c1 = GetCell(index1), *c2 = GetCell(index2);
    if (!c1) throw std::invalid_argument("Index1 is invalid. Value: " + index1.ToString() + " (index1)");
    if (!c2) throw std::invalid_argument("Index2 is invalid. Value: " + index2.ToString() + " (index2)");
    Swap(*c1, *c2, layer);
}

// ---- queries ----

GridData::CellList GridData::GetNormalCells(PieceId initId, Vector2Int ignore)
{
    CellList cells = Changes().List<Cell*>();
    // Walks backwards, so the list begins at the bottom of the last column.
    for (Cell& cell : WalkBack([&](const Cell& cell) {
             return cell.Coord != ignore && IsNormal(cell) && cell.Middle()->Id != initId &&
                    !_lockedPiecesLogic.IsLocked(cell.Middle());
         }))
        cells.push_back(&cell);
    return cells;
}

bool GridData::IsEmptyAndFree(const Cell& cell) const
{
    return !cell.IsNull() && !cell.HasBlocker() && !cell.Middle() && !_lockedPiecesLogic.IsLocked(cell.Coord);
}

GridData::CellList GridData::GetEmptyCells(Vector2Int ignore)
{
    CellList cells = Changes().List<Cell*>();
    for (Cell& cell : WalkBack([&](const Cell& cell) { return cell.Coord != ignore && IsEmptyAndFree(cell); }))
        cells.push_back(&cell);
    return cells;
}

GridData::CellList GridData::GetLowestEmptyCells()
{
    CellList cells = Changes().List<Cell*>();
    // Rows are tried from the bottom up. The first with a free cell ends the search, and all its
    // free cells are listed from the left.
    for (int y = Height - 1; y >= 0 && cells.empty(); --y)
        for (int x = 0; x < Width; ++x)
            if (Cell* cell = GetCell(x, y); IsEmptyAndFree(*cell)) cells.push_back(cell);
    return cells;
}

GridData::CellList GridData::GetFirstRowNormal(int count)
{
    CellList cells = Changes().List<Cell*>();
    for (int x = 0; x < Width; ++x)
        for (int y = 0; y < Height; ++y)
        {
            Cell* cell = GetCell(x, y);
            const PieceData* middle = cell->Middle();
            // Skipped cells do not end the column; the search goes on below them. An empty middle
            // is accepted, so the list can hold cells without a piece.
            if (_lockedPiecesLogic.IsLocked(cell->Coord) || cell->IsNull() || cell->HasBlocker()) continue;
            if (middle && (middle->Type != PieceType::Normal || _lockedPiecesLogic.IsLocked(middle))) continue;
            cells.push_back(cell);
            break;
        }
    // The first pass gives at most one cell per column, which may already exceed count and is not
    // cut down. If it falls short, normal cells fill it up without duplicates, as far as there are
    // any.
    if (int(cells.size()) < count)
        for (Cell& cell : GetNormalCells())
        {
            if (std::ranges::find(cells, &cell) == cells.end()) cells.push_back(&cell);
            if (int(cells.size()) >= count) break;
        }
    return cells;
}

GridData::CellList GridData::GetSortedFirstRowNormal(int count)
{
    CellList cells = GetFirstRowNormal(count);
    std::ranges::stable_sort(cells, {}, [this](const Cell* cell) {
        // Counts the free middle slots under the cell, so cells with the fewest gaps below come
        // first. The stable sort keeps equal ones in their earlier order.
        int below = 0;
        for (int y = cell->Coord.Y + 1; y < Height; ++y) below += GetCell(cell->Coord.X, y)->IsMiddleSlotAvailable();
        return below;
    });
    return cells;
}

GridData::CellList GridData::GetHighestNormalCells()
{
    std::array<int, 256> counts{};
    for (Cell& cell : GetNormalCells()) ++counts[size_t(cell.Middle()->Id)];
    int most = *std::ranges::max_element(counts);
    CellList cells = Changes().List<Cell*>();
    if (!most) return cells;
    std::optional<PieceId> kind;
    for (Cell& cell : GetNormalCells())
    {
        PieceId id = cell.Middle()->Id;
        // On a tie the kind met first in cell order wins: with five pieces each of two kinds, the
        // one further left, or higher in the same column, is taken.
        if (!kind && counts[size_t(id)] == most) kind = id;
        if (kind == id) cells.push_back(&cell);
    }
    return cells;
}

// The piece must have an InstantiateOnDestroy rule, which is followed unchecked. With 10 still
// needed, 4 targets standing and 3 pieces of other kinds that spawn the target, 3 remain. Pieces
// of its own kind are not subtracted.
int GridData::GetRemainingItemsTillGoalReached(const PieceData& piece)
{
    PieceId target = piece.InstantiateOnDestroy()->TargetPieceId;
    int remaining = _goalTracker.GetRemainingGoal(target);
    if (remaining < 1) return 0;
    int standing = GetPiecesCountWithId(target);
    if (const auto* others = _itemsDataCollection.SpawnableByOthers(target))
        for (PieceId other : *others)
            if (other != piece.Id) standing += GetPiecesCountWithId(other);
    return std::max(0, remaining - standing);
}

bool GridData::IsInitEnoughGoal(const PieceData& piece)
{
    const InstantiateOnDestroyData* rule = piece.InstantiateOnDestroy();
    // The rule is tested first, as the count on the right depends on it.
    return rule && rule->DeActiveAfterInitGoal && GetRemainingItemsTillGoalReached(piece) < 1;
}

// ---- requests ----

GridCopy GridData::Clone()
{
    auto copy = _snapshots.Take();
    // Fills the snapshot with the present state, which GridCells::Revert can put back later.
    copy->Take(*this);
    return copy;
}

void GridData::BeginRequest()
{
    // Lets go of the current memory before taking the next. Changes and cell lists from the
    // previous request must not be used after this.
    _changes.reset();
    _changes = _changeMemories.Take();
    _changes->Clear();
}
}  // namespace Core
