#include "Board/Rules/InstantiateOnDestroyController.h"
#include "Board/Grid/LockedPieces.h"
#include "Board/Level/GoalTracker.h"
#include "Board/Pieces/Catalogues.h"
#include "Board/Rules/Nesting.h"
#include "Board/Rules/PieceDestroyer.h"
#include "Engine/Base/Log.h"

namespace Core
{
namespace
{
// Pieces whose spawns push out pieces that spawn again must not hang the game.
constexpr int MostNestedRemovals = 64;
constexpr int MostSpawns = 2048;
constexpr int MostOccupants = 64;
}  // namespace

InstantiateOnDestroyController::InstantiateOnDestroyController(GridData& grid, LogicRandom& random,
    PieceDestroyer& destroyer, const ItemsDataCollection& items, GoalTracker& goals,
    LockedPiecesLogic& lockedPiecesLogic, LockedPiecesInput& lockedPiecesInput)
    : _grid(grid), _random(random), _destroyer(destroyer), _items(items), _goals(goals),
      _lockedPiecesLogic(lockedPiecesLogic), _lockedPiecesInput(lockedPiecesInput)
{}

void InstantiateOnDestroyController::InstantiateOnDestroy(std::optional<PieceId> overrideKind, Vector2Int index,
    PieceData& piece, DestroyChange& change, bool comingFromParent)
{
    const InstantiateOnDestroyData* rule = piece.InstantiateOnDestroy();
    if (overrideKind ? *overrideKind == PieceId::None : !rule) return;
    if (_nestedRemovals == 0) _spawns = 0;
    Nesting nesting(_nestedRemovals);

    Records created = _grid.Changes().List<NewPieceData>();
    Removal removal{piece, rule, index, change, created};
    bool isReal = overrideKind || rule->ExistenceType == PieceExistenceType::Real;
    if (rule && isReal && rule->InitOnRandomPos)
    {
        PieceId id = overrideKind.value_or(rule->PieceIdRandom);
        if (rule->InitAsSpawnable) InstantiateOnDestroyRandomPrioritize(removal, id);
        else InstantiateOnDestroyTotalRandom(removal, id);
    }
    else if (overrideKind) InstantiateOnDestroyOverride(removal, *overrideKind);
    else if (isReal) InstantiateOnDestroyReal(removal);
    else if (!comingFromParent) InstantiateOnDestroyFake(removal);

    for (const NewPieceData& record : created) change.AddPieceToCreate(record);
}

void InstantiateOnDestroyController::InstantiateOnDestroyOverride(const Removal& removal, PieceId id)
{
    const PieceData* piece = CreatePiece(removal, id, removal.Index);
    if (!piece) return;
    NewPieceData& record = removal.Created.emplace_back(Describe(removal, *piece));
    record.UpdateTarget = false;
    record.TargetPieceId = PieceId::None;
}

void InstantiateOnDestroyController::InstantiateOnDestroyReal(const Removal& removal)
{
    const InstantiateOnDestroyData& rule = *removal.Rule;
    for (int x = rule.XBound.X; x <= rule.XBound.Y; ++x)
        for (int y = rule.YBound.X; y <= rule.YBound.Y; ++y)
            InitOnDestroyHandler(removal, removal.Index + Vector2Int{x, y}, false);
}

// A part is gone while its owner stands: a placeholder keeps the cell.
void InstantiateOnDestroyController::InstantiateOnDestroyFake(const Removal& removal)
{
    if (!removal.Piece.HasRoot())
    {
        Log::Error(
            "why?! there is no parent . how could a child get destroyed after its parent" + removal.Piece.ToString());
        return;
    }
    PieceData* owner = _grid.GetRootOf(removal.Piece);
    if (!owner || !_grid.IsValid(owner->Pointer()) || owner->Health <= 1) return;

    PieceId id = removal.Rule->PieceIdBound == PieceId::None ? PieceId::FakeChild : removal.Rule->PieceIdBound;
    const PieceTemplate* kind = _items.GetPieceData(id);
    if (!kind) return;
    const PieceData& fake = _grid.CreateFakePiece(*kind, removal.Index, *owner, 0, 0);
    NewPieceData& record = removal.Created.emplace_back(Describe(removal, fake));
    record.Center.reset();
    record.ParentInstanceId = owner->UniqueId;
    record.IsCreateFake = true;
}

void InstantiateOnDestroyController::InstantiateOnDestroyRandomPrioritize(const Removal& removal, PieceId id)
{
    int itemCount = removal.Rule->RandomItemNo;
    auto cells = _grid.GetSortedFirstRowNormal(itemCount);
    Log::Info("item count : {0} - normals : {1}", itemCount, cells.size());
    for (int i = 0; i < itemCount; ++i)
        if (size_t(i) < cells.size()) InitOnDestroyHandler(removal, cells[size_t(i)]->Coord, true);
        else if (_goals.CollectGoal(id)) removal.Change.AddGoal(id, 1);  // no room for it: it counts at once
}

void InstantiateOnDestroyController::InstantiateOnDestroyTotalRandom(const Removal& removal, PieceId id)
{
    auto normalCells = _grid.GetNormalCells(id, removal.Index);
    InitOnDestroyHandler(removal, removal.Index, false);

    int itemCount = removal.Rule->RandomItemNo;
    if (removal.Rule->DeActiveAfterInitGoal)
        itemCount = std::min(itemCount, _grid.GetRemainingItemsTillGoalReached(removal.Piece));
    InstantiateOnEmptyCells(removal, id, InstantiateOnNormalPieces(removal, itemCount, normalCells));
}

// Answers how many found no place. A goal may need every one of them, so a cell that cannot be cleared does not count.
int InstantiateOnDestroyController::InstantiateOnNormalPieces(
    const Removal& removal, int itemCount, GridData::CellList& normalCells)
{
    while (itemCount > 0 && !normalCells.empty())
    {
        auto drawn = normalCells.begin() + _random.Next(0, int(normalCells.size()));
        Vector2Int index = (*drawn)->Coord;
        normalCells.erase(drawn);
        if (InitOnDestroyHandler(removal, index, true)) --itemCount;
    }
    return itemCount;
}

// On a board that was cleared whole, several pieces leave something behind: each passes over what another has filled.
void InstantiateOnDestroyController::InstantiateOnEmptyCells(const Removal& removal, PieceId id, int itemCount)
{
    for (const Cell* cell : _grid.GetEmptyCells(removal.Index))
    {
        if (itemCount <= 0) return;
        if (cell->GetPiece(removal.Rule->LayerBound)) continue;
        --itemCount;
        if (const PieceData* piece = CreatePiece(removal, id, cell->Coord))
            removal.Change.AddPieceToCreate(NewPieceData::FromPiece(*piece));
    }
}

bool InstantiateOnDestroyController::InitOnDestroyHandler(const Removal& removal, Vector2Int index, bool random)
{
    const Cell* cell = _grid.GetCell(index);
    if (!cell || cell->IsNull()) return false;
    if (!CountSpawn(index)) return false;

    const InstantiateOnDestroyData& rule = *removal.Rule;
    PieceId id = random ? rule.PieceIdRandom : rule.PieceIdBound;
    std::span<const int> damagers;
    if (rule.LockDamageOnInstantiateOnlyForLastDamager) damagers = removal.Piece.Damagers();
    PieceData* occupant = cell->GetPiece(rule.LayerBound);
    if (!occupant)
    {
        if (rule.LayerBound == PieceLayer::Middleground && _destroyer.IsForBooster(index)) return false;
        const PieceData* piece = CreatePiece(removal, id, index, damagers);
        if (piece) removal.Created.push_back(Describe(removal, *piece));
        return piece;
    }

    if (GridData::IsBlock(occupant->Id, rule.LayerBound)) return false;
    DestroyChange* first = _destroyer.Destroy(*occupant, false);
    if (!first) return false;
    removal.Change.Add(first);
    DestroyChange* last = ClearLayer(*first, *cell, rule.LayerBound);
    const PieceData* piece = last ? CreatePiece(removal, id, index, damagers) : nullptr;
    if (piece) last->AddPieceToCreate(Describe(removal, *piece));
    return piece;
}

bool InstantiateOnDestroyController::CountSpawn(Vector2Int index)
{
    if (_spawns >= MostSpawns) return false;
    if (_nestedRemovals <= MostNestedRemovals && ++_spawns < MostSpawns) return true;
    Log::Error("Removed pieces leave others behind without end at {0}", index.ToString());
    _spawns = MostSpawns;
    return false;
}

// What an occupant leaves behind may stand in the way again. Answers the last removal, null when the layer stays taken.
DestroyChange* InstantiateOnDestroyController::ClearLayer(DestroyChange& first, const Cell& cell, PieceLayer layer)
{
    DestroyChange* last = &first;
    for (int occupants = 0; !last->GetAllPiecesToCreate().empty(); ++occupants)
    {
        PieceData* occupant = cell.GetPiece(layer);
        if (!occupant) break;
        if (occupants == MostOccupants)
        {
            Log::Error("A cell cannot be cleared at {0}", cell.Coord.ToString());
            return nullptr;
        }
        last = _destroyer.Destroy(*occupant, false);
        if (!last) return nullptr;
        first.Add(last);
    }
    return last;
}

PieceData* InstantiateOnDestroyController::CreatePiece(
    const Removal& removal, PieceId id, Vector2Int index, std::span<const int> rootDamagers)
{
    PieceData* piece = _grid.CreatePiece(id, index, {}, rootDamagers);
    if (!piece) return nullptr;
    if (removal.Rule && removal.Rule->LockDamageOnInstantiate) _lockedPiecesLogic.Lock(piece->UniqueId);
    if (removal.Rule && removal.Rule->UpdateTargetOnInstantiate) _goals.ExpandGoal(removal.Rule->TargetPieceId, 1);
    _lockedPiecesInput.Lock(*piece);
    return piece;
}

NewPieceData InstantiateOnDestroyController::Describe(const Removal& removal, const PieceData& piece)
{
    NewPieceData record;
    record.Id = piece.Id;
    record.InstanceId = piece.UniqueId;
    record.Index = piece.Coord;
    record.Layer = piece.Layer;
    record.UpdateTarget = removal.Rule && removal.Rule->UpdateTargetOnInstantiate;
    record.TargetPieceId = removal.Rule ? removal.Rule->TargetPieceId : PieceId::None;
    record.Center = removal.Index;
    return record;
}
}  // namespace Core
