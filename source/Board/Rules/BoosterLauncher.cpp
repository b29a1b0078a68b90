#include "Board/Rules/BoosterLauncher.h"
#include "Board/Level/GoalTracker.h"
#include "Board/Rules/BoosterLauncherPropellerHandler.h"
#include "Board/Rules/Nesting.h"
#include "Engine/Base/Log.h"
#include <algorithm>

namespace Core
{
namespace
{
constexpr int DropsAfterFailedLaunch = 5;
constexpr int ForcePasses = 3;  // over the column

// Boosters that create boosters like themselves must not hang the game; no board holds as many.
constexpr int MostNestedLaunches = 256;
constexpr int MostLaunches = 4096;

bool IsPendingBooster(const PieceData& piece)
{
    return piece.Type == PieceType::Booster && piece.LaunchTimer >= 0 && !piece.IsLaunched && piece.Booster();
}

// Column by column, in each cell the middle piece before those in the sky, until visit answers true.
template <class Visit> bool FindBooster(GridCells& grid, Visit&& visit)
{
    for (const Cell& cell : grid.GetCells())
    {
        PieceData* middle = cell.Middle();
        if (middle && IsPendingBooster(*middle) && visit(*middle)) return true;
        for (PieceData* piece : cell.Sky())
            if (IsPendingBooster(*piece) && visit(*piece)) return true;
    }
    return false;
}
}  // namespace

BoosterLauncher::BoosterLauncher(LogicRandom& random, PieceDestroyer& destroyer, GridData& gridData,
    GoalTracker& goalTracker, LockedPiecesLogic& lockedPiecesLogic, LockedPiecesInput& lockedPiecesInput,
    BoosterLauncherPropellerHandler& propellerHandler)
    : _random(random), _destroyer(destroyer), _gridData(gridData), _goalTracker(goalTracker),
      _lockedPiecesLogic(lockedPiecesLogic), _lockedPiecesInput(lockedPiecesInput), _propellerHandler(propellerHandler)
{}

LaunchChange* BoosterLauncher::Launch(PieceData& piece, const PieceData* other)
{
    return LaunchInternal({piece, piece.Booster(), piece.Coord}, other);
}

LaunchChange* BoosterLauncher::LaunchInternal(const BoosterToBlast& booster, const PieceData* other)
{
    if (!booster.Data)
    {
        Log::Error("Booster or booster data is null");
        return nullptr;
    }
    // A child goes off once, with its owner.
    if (booster.IsChild ? booster.Data->IsLaunched : booster.Piece.IsLaunched) return nullptr;
    if (_lockedPiecesLogic.IsLocked(booster.InstanceId())) throw std::logic_error("Booster is locked");

    if (!CountLaunch(booster.Coord)) return nullptr;
    Nesting nesting(_nestedLaunches);

    auto* launch = _gridData.New<LaunchChange>(PiecePointer{booster.InstanceId(), booster.Coord});
    if (!BlastOrUndo(booster, other, *launch)) return nullptr;
    LaunchOthers(booster, *launch);

    PieceId goal = booster.Piece.TargetId();
    if (_goalTracker.CollectGoal(goal)) launch->AddGoal(goal, 1);
    if (_gridData.IsValid(booster.InstanceId()))
    {
        DestroyChange* removal = _gridData.DeletePiece({booster.InstanceId(), {}});
        if (removal && !removal->GetAllPiecesToCreate().empty())
            launch->PieceToCreate = removal->GetAllPiecesToCreate().front();
    }
    return launch;
}

bool BoosterLauncher::CountLaunch(Vector2Int coord)
{
    if (_nestedLaunches == 0) _launches = 0;
    if (_launches >= MostLaunches) return false;
    if (_nestedLaunches < MostNestedLaunches && ++_launches < MostLaunches) return true;
    Log::Error("Boosters launch one another without end at {0}", coord.ToString());
    _launches = MostLaunches;
    return false;
}

bool BoosterLauncher::BlastOrUndo(const BoosterToBlast& booster, const PieceData* other, LaunchChange& launch)
{
    // Only a flight can fail, so only a flight needs the way back.
    GridCopy before = booster.HasDamageType(BoosterDamageType::TargetOrRandom) ? _gridData.Clone() : nullptr;
    if (!booster.IsChild) booster.Piece.IsLaunched = true;
    if (Blast(booster, other, launch)) return true;

    _gridData.Revert(*before);
    PieceData* middle = _gridData.GetCell(booster.Coord)->Middle();
    if (middle && middle->Booster() && !middle->IsLaunched) middle->LaunchTimer = DropsAfterFailedLaunch;
    return false;
}

// What the blast set off waits, locked, until the booster's own children have been launched.
void BoosterLauncher::LaunchOthers(const BoosterToBlast& booster, LaunchChange& launch)
{
    Pieces ready = _gridData.Changes().List<PieceData*>();
    LockReadyToLaunchBoosters(ready);
    if (booster.HasDamageType(BoosterDamageType::LaunchChildBoosters)) LaunchChildBoosters(booster, launch);
    if (booster.HasDamageType(BoosterDamageType::LaunchChildOnTarget)) LaunchChildrenOnTarget(booster, launch);
    for (PieceData* piece : ready)
    {
        _lockedPiecesLogic.Unlock(*piece);
        launch.Add(Launch(*piece));
    }
}

bool BoosterLauncher::Blast(const BoosterToBlast& booster, const PieceData* other, LaunchChange& launch)
{
    auto blasts = [&](BoosterDamageType flag, BoosterType type) {
        if (booster.HasDamageType(flag)) launch.BoosterType = type;
        return booster.HasDamageType(flag);
    };

    if (blasts(BoosterDamageType::Radial, BoosterType::Bomb)) DamageRadial(booster, launch);
    if (blasts(BoosterDamageType::Horizontal, BoosterType::Rocket)) DamageHorizontal(booster, launch, 0);
    if (blasts(BoosterDamageType::Vertical, BoosterType::Rocket))
    {
        if (booster.HasDamageType(BoosterDamageType::ForceDestroy)) DamageVerticalForce(booster, launch);
        else DamageVertical(booster, launch, 0);
    }
    if (blasts(BoosterDamageType::Plus, BoosterType::Propeller)) DamagePlus(booster, launch);
    if (blasts(BoosterDamageType::Cross, BoosterType::Rocket))
    {
        DamageHorizontal(booster, launch, 0);
        DamageVertical(booster, launch, 0);
    }
    if (blasts(BoosterDamageType::CrossThreeLine, BoosterType::Rocket))
    {
        DamageHorizontal(booster, launch, 1);
        DamageVertical(booster, launch, 1);
    }
    if (blasts(BoosterDamageType::WholeGrid, BoosterType::Disco)) DamageWholeGrid(booster, launch);
    if (blasts(BoosterDamageType::TargetOrRandom, BoosterType::Propeller) && !DamageTargetOrRandom(booster, launch))
        return false;
    if (blasts(BoosterDamageType::Disco, BoosterType::Disco)) DamageDisco(booster, other, launch);
    return true;
}

void BoosterLauncher::DamageCell(
    const BoosterToBlast& booster, Vector2Int target, PieceInstanceId damager, LaunchChange& launch)
{
    DamageType type =
        booster.HasDamageType(BoosterDamageType::ForceDestroy) ? DamageType::BackStab : DamageType::Booster;
    ChangeList changes = _gridData.Changes().List();
    _destroyer.Damage(_gridData.GetCell(target), {type, booster.Id(), damager, _tempLocker}, changes);
    launch.AddRange(changes);
}

// Row by row around the booster.
void BoosterLauncher::DamageArea(
    const BoosterToBlast& booster, Vector2Int reach, PieceInstanceId damager, LaunchChange& launch)
{
    for (int y = -reach.Y; y <= reach.Y; ++y)
        for (int x = -reach.X; x <= reach.X; ++x)
            DamageCell(booster, booster.Coord + Vector2Int{x, y}, damager, launch);
}

void BoosterLauncher::DamageRadial(const BoosterToBlast& booster, LaunchChange& launch)
{
    DamageArea(booster, {booster.Data->Power, booster.Data->Power}, booster.InstanceId(), launch);
}

// A sweep of lines is one damager, so crossing lines strike twice where they meet.
void BoosterLauncher::DamageHorizontal(const BoosterToBlast& booster, LaunchChange& launch, int lineCount)
{
    DamageArea(booster, {booster.Data->Power, lineCount}, _destroyer.GetNewDamager(), launch);
}

void BoosterLauncher::DamageVertical(const BoosterToBlast& booster, LaunchChange& launch, int lineCount)
{
    DamageArea(booster, {lineCount, booster.Data->Power}, _destroyer.GetNewDamager(), launch);
}

void BoosterLauncher::DamageVerticalForce(const BoosterToBlast& booster, LaunchChange& launch)
{
    PieceInstanceId damager = _destroyer.GetNewDamager();
    for (int pass = 0; pass < ForcePasses; ++pass) DamageArea(booster, {0, booster.Data->Power}, damager, launch);
}

void BoosterLauncher::DamagePlus(const BoosterToBlast& booster, LaunchChange& launch)
{
    int power = booster.Data->Power;
    DamageArea(booster, {0, power}, booster.InstanceId(), launch);
    for (int x = -power; x <= power; ++x)
        if (x != 0) DamageCell(booster, booster.Coord + Vector2Int{x, 0}, booster.InstanceId(), launch);
}

void BoosterLauncher::DamageWholeGrid(const BoosterToBlast& booster, LaunchChange& launch)
{
    for (int y = 0; y < _gridData.Height; ++y)
        for (int x = 0; x < _gridData.Width; ++x)
        {
            _lockedPiecesInput.Lock({x, y}, false);
            DamageCell(booster, {x, y}, booster.InstanceId(), launch);
        }
}

bool BoosterLauncher::DamageTargetOrRandom(const BoosterToBlast& booster, LaunchChange& launch)
{
    Cell* target = FindTarget(booster, launch);
    if (!target)
    {
        Log::Info("Cancel");
        return false;
    }
    ChangeList changes = _gridData.Changes().List();
    _destroyer.Damage(target, {DamageType::Booster, booster.Id(), booster.InstanceId()}, changes);
    launch.AddRange(changes);
    return true;
}

// A cell that holds a piece, or null.
Cell* BoosterLauncher::FindTarget(const BoosterToBlast& booster, LaunchChange& launch)
{
    Cell* cell = _propellerHandler.FindSmartTarget(booster.Id());
    const PieceData* piece = cell ? cell->FirstPiece() : nullptr;
    if (!piece) return nullptr;
    const PieceData* root = _gridData.GetRootOf(*piece);
    launch.TargetPiece = root && root->Template->AutoGenerateChild ? root->Pointer() : piece->Pointer();
    return cell;
}

void BoosterLauncher::DamageDisco(const BoosterToBlast& booster, const PieceData* other, LaunchChange& launch)
{
    ChangeList changes = _gridData.Changes().List();
    _destroyer.DamageSurroundings(booster.Coord, {DamageType::NearMatch, PieceId::Disco}, changes);
    launch.AddRange(changes);
    DamageCell(booster, booster.Coord, booster.InstanceId(), launch);
    if (booster.Data->IsConverter) ConversionBooster(booster, launch);
    else DamageNormalDisco(booster, other, launch);
}

void BoosterLauncher::DamageNormalDisco(const BoosterToBlast& booster, const PieceData* other, LaunchChange& launch)
{
    if (!other || other->Type != PieceType::Normal)
    {
        auto cells = _gridData.GetHighestNormalCells();
        if (cells.empty()) return;
        other = cells.front()->Middle();
    }
    PieceId colour = other->Id;

    PieceInstanceId damager = _destroyer.GetNewDamager();
    ChangeList aside = _gridData.Changes().List();
    for (Cell& cell : _gridData.GetNormalCells())
    {
        const PieceData& piece = *cell.Middle();
        if (piece.Id != colour) continue;
        _destroyer.DamageSurroundings(piece.Coord, {DamageType::NearMatch, piece.Id, damager}, aside);
        DamageCell(booster, cell.Coord, booster.InstanceId(), launch);
    }
    launch.AddRange(aside);
}

void BoosterLauncher::ConversionBooster(const BoosterToBlast& booster, LaunchChange& launch)
{
    auto cells = _gridData.GetHighestNormalCells();
    if (cells.empty()) return;
    Pieces created = _gridData.Changes().List<PieceData*>();
    for (Cell* cell : cells)
        if (cell->Middle() && !_lockedPiecesLogic.IsLocked(cell->Middle()))
            ConvertPieceToBooster(booster, launch, *cell, created);
    LaunchCreatedBoosters(booster, launch, created);
}

void BoosterLauncher::ConvertPieceToBooster(
    const BoosterToBlast& booster, LaunchChange& launch, Cell& cell, Pieces& boosters)
{
    const auto& kinds = booster.Data->ConversionPieces;
    if (kinds.empty()) return;
    PieceId kind = kinds[size_t(_random.Next(int(kinds.size())))];
    DestroyChange* removal = _destroyer.Destroy(*cell.Middle(), false);
    PieceData* created = _gridData.CreatePiece(kind, cell.Coord);
    if (created && removal) removal->AddPieceToCreate(NewPieceData::FromPiece(*created));
    else if (created) launch.Add(_gridData.New<CreatePieceChange>(NewPieceData::FromPiece(*created)));
    DamageCell(booster, cell.Coord, booster.InstanceId(), launch);
    launch.Add(removal);
    if (created) boosters.push_back(created);
}

void BoosterLauncher::LaunchCreatedBoosters(const BoosterToBlast& booster, LaunchChange& launch, const Pieces& boosters)
{
    // The bombs of one disco bomb strike each piece once between them.
    struct Locker
    {
        ConversionLockPieceController*& Current;
        ~Locker() { Current = nullptr; }
    } locker{_tempLocker};
    if (booster.Id() == PieceId::DiscoBomb)
    {
        _conversionLocker.Restart(boosters);
        _tempLocker = &_conversionLocker;
    }

    for (PieceData* piece : boosters)
        if (!piece->IsLaunched) launch.Add(Launch(*piece));
}

void BoosterLauncher::LaunchChildBoosters(const BoosterToBlast& booster, LaunchChange& launch)
{
    for (const BoosterData& child : booster.Data->Children)
    {
        Vector2Int coord = launch.TargetPiece && launch.TargetPiece->Index ? *launch.TargetPiece->Index : booster.Coord;
        launch.Add(LaunchInternal({booster.Piece, &child, coord, true}, nullptr));
    }
}

void BoosterLauncher::LaunchChildrenOnTarget(const BoosterToBlast& booster, LaunchChange& launch)
{
    Cell* target = FindTarget(booster, launch);
    if (!target)
    {
        Log::Error("Couldn't find target");
        return;
    }
    Pieces created = _gridData.Changes().List<PieceData*>();
    for (const BoosterData& child : booster.Data->Children) CreateBoosterOnTarget(child.Id, launch, *target, created);
    LaunchCreatedBoosters(booster, launch, created);
}

void BoosterLauncher::CreateBoosterOnTarget(PieceId id, LaunchChange& launch, Cell& cell, Pieces& boosters)
{
    // A locked booster waits for its own turn in this very launch.
    PieceData* middle = cell.Middle();
    bool isBooster = middle && middle->Type == PieceType::Booster && middle->Id != PieceId::Disco;
    if (isBooster && !_lockedPiecesLogic.IsLocked(middle)) launch.Add(Launch(*middle));

    PieceData* created = _gridData.CreatePiece(id, cell.Coord);
    if (!created) return;
    launch.Add(_gridData.New<CreatePieceChange>(NewPieceData::FromPiece(*created)));
    boosters.push_back(created);
}

void BoosterLauncher::LockReadyToLaunchBoosters(Pieces& lockedBoosters)
{
    FindBooster(_gridData, [&](PieceData& piece) {
        if (piece.LaunchTimer != 0 || _lockedPiecesLogic.IsLocked(&piece)) return false;
        _lockedPiecesLogic.Lock(piece);
        lockedBoosters.push_back(&piece);
        return false;
    });
}

bool BoosterLauncher::DecreaseBlastTimers()
{
    bool isAnyPending = false;
    for (PieceData* piece : _gridData.PieceMap().Boosters())
    {
        if (!IsPendingBooster(*piece) || !_gridData.IsValid(piece->Coord)) continue;
        piece->DecreaseLaunchTimer();
        isAnyPending = true;
    }
    return isAnyPending;
}

bool BoosterLauncher::PendingBoosterExists() const
{
    return std::ranges::any_of(_gridData.PieceMap().Boosters(),
        [this](const PieceData* piece) { return IsPendingBooster(*piece) && _gridData.IsValid(piece->Coord); });
}
}  // namespace Core
