#pragma once
#include "Board/Pieces/PieceId.h"
#include "Board/Pieces/PiecePointer.h"
#include <memory_resource>
#include <span>
#include <vector>

namespace Core
{
// The rule parts of a kind never change; what changes in play lies in the piece itself.

struct BoosterData
{
    PieceId Id{};  // its own kind
    BoosterDamageType DamageType{};
    int Power = 0;                 // reach of the blast
    bool AutoLaunch = false;       // launches by itself once placed
    int AutoLaunchTimer = 0;       // after so many drops
    bool CanLaunchInPlace = true;  // at the start; a piece may be switched
    bool IsConverter = false;
    std::vector<PieceId> ConversionPieces;
    std::vector<BoosterData> Children;  // boosters it launches as its own
    int LaunchTimer = -1;               // at the start
    bool IsLaunched = false;            // at the start

    void Fields(auto& f)
    {
        f("Id", Id)("DamageType", DamageType)("Power", Power);
        f("AutoLaunch", AutoLaunch)("AutoLaunchTimer", AutoLaunchTimer);
        f("CanLaunchInPlace", CanLaunchInPlace)("IsConverter", IsConverter)("ConversionPieces", ConversionPieces);
        f("IsLaunched", IsLaunched)("LaunchTimer", LaunchTimer)("Children", Children);
    }
};

struct DamageData
{
    Core::DamageType DamageType{};  // the hits it accepts; a switched-off piece accepts none of them
    PieceId Damager{};              // at the start: whose hits an OnlyDamagerPiece piece accepts
    bool DamagePerCell = false;     // one damager may hit it again and again
    bool DestroyChildOnDamage = false;
    bool DestroyChildOnOrder = false;
    bool DestroyParentOnDestroy = false;
    bool IsIndividual = false;  // a child that is hurt for itself
    bool CheckParentDamagers = false;
    bool IsDeactivated = false;  // at the start

    void Fields(auto& f)
    {
        f("IsDeactivated", IsDeactivated)("DamageType", DamageType)("Damager", Damager)("DamagePerCell", DamagePerCell);
        f("CheckParentDamagers", CheckParentDamagers)("DestroyChildOnDamage", DestroyChildOnDamage);
        f("DestroyChildOnOrder", DestroyChildOnOrder)("DestroyParentOnDestroy", DestroyParentOnDestroy);
        f("IsIndividual", IsIndividual);
    }
};

struct HealthData
{
    int Health = 1;  // at the start
    bool NeverDestroys = false;
    bool TargetPerDamage = false;  // every hit counts for the goal
    bool DestroyOnGoalReached = false;

    std::string ToString() const;
    void Fields(auto& f)
    {
        f("Health", Health)("NeverDestroys", NeverDestroys)("TargetPerDamage", TargetPerDamage);
        f("DestroyOnGoalReached", DestroyOnGoalReached);
    }
};

struct StateChangerData
{
    PieceStateChangerType Type{};
    int StateCount = 0;
    std::vector<PieceId> Damagers;  // for the Damage type, one a state
    int CurrentState = 0;           // at the start

    void Fields(auto& f)
    {
        f("Type", Type)("StateCount", StateCount)("Damagers", Damagers)("CurrentState", CurrentState);
    }
};

struct MoverData
{
    bool IsMoved = false;
    PieceMovementType MovementType{};

    void Fields(auto& f) { f("IsMoved", IsMoved)("MovementType", MovementType); }
};

// What a removed piece leaves behind.
struct InstantiateOnDestroyData
{
    PieceExistenceType ExistenceType = PieceExistenceType::Real;
    bool InitOnBound = true;
    bool InitAsSpawnable = false;
    PieceId PieceIdBound{};
    bool LockDamageOnInstantiate = true;
    bool LockDamageOnInstantiateOnlyForLastDamager = false;
    PieceLayer LayerBound{};
    Vector2Int XBound, YBound;  // smallest and largest offset
    bool InitOnRandomPos = false;
    PieceId PieceIdRandom{};
    PieceLayer LayerRandom{};
    int RandomItemNo = 0;
    bool UpdateTargetOnInstantiate = false;
    PieceId TargetPieceId{};
    bool DeActiveAfterInitGoal = false;

    void Fields(auto& f)
    {
        f("ExistenceType", ExistenceType)("InitOnBound", InitOnBound)("InitAsSpawnable", InitAsSpawnable);
        f("PieceIdBound", PieceIdBound)("LockDamageOnInstantiate", LockDamageOnInstantiate);
        f("LockDamageOnInstantiateOnlyForLastDamager", LockDamageOnInstantiateOnlyForLastDamager);
        f("LayerBound", LayerBound)("XBound", XBound)("YBound", YBound)("InitOnRandomPos", InitOnRandomPos);
        f("PieceIdRandom", PieceIdRandom)("LayerRandom", LayerRandom)("RandomItemNo", RandomItemNo);
        f("UpdateTargetOnInstantiate", UpdateTargetOnInstantiate)("TargetPieceId", TargetPieceId);
        f("DeActiveAfterInitGoal", DeActiveAfterInitGoal);
    }
};

// A kind of piece: everything that all its pieces share. Outlives every board and result.
struct PieceTemplate
{
    PieceId Id{};
    PieceId CustomTargetId{};   // the goal it counts for, when that is another kind
    PieceId BoosterTargetId{};  // what boosters look for
    PieceType Type{};
    PieceLayer Layer{};
    Vector2Int Size{1, 1};
    bool IsBlocker = false;
    bool IsMiddleBlocker = false;
    bool IsMovable = false;
    bool IsHittable = false;
    bool DestroyAtBottom = false;
    bool AutoGenerateChild = false;
    bool ShowChildren = false;
    bool DeActiveAfterReachedGoal = false;
    std::optional<DamageData> Damage;
    std::optional<MoverData> Mover;
    std::optional<StateChangerData> StateChanger;
    std::optional<BoosterData> Booster;
    std::optional<HealthData> Health;
    std::optional<InstantiateOnDestroyData> InstantiateOnDestroy;

    PieceId TargetId() const { return CustomTargetId != PieceId::None ? CustomTargetId : Id; }

    void Fields(auto& f)
    {
        f("InstantiateOnDestroy", InstantiateOnDestroy)("Id", Id)("_customTargetId", CustomTargetId);
        f("BoosterTargetId", BoosterTargetId)("Type", Type)("Layer", Layer)("Size", Size)("IsBlocker", IsBlocker);
        f("IsMiddleBlocker", IsMiddleBlocker)("IsMovable", IsMovable)("IsHittable", IsHittable);
        f("DestroyAtBottom", DestroyAtBottom)("AutoGenerateChild", AutoGenerateChild)("DamageData", Damage);
        f("MoverData", Mover)("StateChangerData", StateChanger)("BoosterData", Booster)("HealthData", Health);
        f("ShowChildren", ShowChildren)("DeActiveAfterReachedGoal", DeActiveAfterReachedGoal);
    }
};

class Cell;

// One piece of a board. Its address holds until the request that removed it has ended.
struct alignas(64) PieceData
{
    const PieceTemplate* Template = nullptr;
    PieceInstanceId UniqueId;
    PieceInstanceId RootPiece = PieceInstanceId::None;  // the piece that owns it
    Vector2Int Coord{-1, -1};                           // written by the cell it enters or leaves
    int Health = 0, OriginalHealth = 0;
    int LaunchTimer = -1;  // -1 idle, 0 launch now, n after n more drops
    int CurrentState = 0;

    PieceId Id{};
    PieceType Type{};
    PieceLayer Layer{};
    PieceId Damager{};  // whose hits an OnlyDamagerPiece piece accepts

    bool IsBlocker : 1 = false;
    bool IsMiddleBlocker : 1 = false;
    bool IsMovable : 1 = false;
    bool IsHittable : 1 = false;
    bool HasHealth : 1 = false;
    bool IsMoved : 1 = false;        // in this turn
    bool IsDeactivated : 1 = false;  // accepts no damage
    bool IsLaunched : 1 = false;     // the booster has blasted
    bool CanLaunchInPlace : 1 = false;
    bool HasChildrenList : 1 = false;

    // The parts, null when the kind has none.
    const DamageData* Damage() const { return Part(Template->Damage); }
    const HealthData* HealthRules() const { return Part(Template->Health); }
    const BoosterData* Booster() const { return Part(Template->Booster); }
    const MoverData* Mover() const { return Part(Template->Mover); }
    const StateChangerData* StateChanger() const { return Part(Template->StateChanger); }
    const InstantiateOnDestroyData* InstantiateOnDestroy() const { return Part(Template->InstantiateOnDestroy); }

    PiecePointer Pointer() const { return {UniqueId, Coord}; }
    PieceId TargetId() const { return Template->TargetId(); }
    PieceId BoosterTargetId() const { return Template->BoosterTargetId; }
    bool HasRoot() const { return !RootPiece.IsNone(); }
    bool IsDamagable() const { return Template->Damage && HasHealth && Health > 0; }
    bool IsDamagableIndividual() const { return Template->Damage && Template->Damage->IsIndividual; }
    bool IsItBooster() const { return Type == PieceType::Booster || Template->Booster; }
    bool StateChangable() const { return Template->StateChanger.has_value(); }
    bool IsEquivalentTo(const PieceData& o) const { return Id == o.Id && Layer == o.Layer && Coord == o.Coord; }
    DamageType AcceptedDamage() const { return IsDeactivated ? DamageType::None : Template->Damage->DamageType; }
    std::string ToString() const;

    // The numbers of its children in order, and of the damagers that hit it already.
    std::pmr::vector<PieceInstanceId>& ChildrenPieces() const { return _lists->Children; }
    void AddChild(PieceInstanceId child)
    {
        HasChildrenList = true;
        _lists->Children.push_back(child);
    }
    std::pmr::vector<int>& Damagers() const { return _lists->Damagers; }
    bool HasDamager(int damager) const;
    void AddDamager(int damager);
    void RemoveDamager(int damager);

    void SetRootPiece(PieceData& root);  // joins its children once, and gives it its health

    void MinesHealth(bool isBackStab);  // unless it never destroys
    void IncrementHealth(int count) { Health += count; }

    void LaunchNow();
    void LaunchAfterDrop(int dropCount);
    void DecreaseLaunchTimer()
    {
        if (LaunchTimer > 0) --LaunchTimer;
    }
    void CancelLaunch();

    void InitState(int state)
    {
        CurrentState = state;
        ChangeState();
    }
    void NextState();

    void MoveDown(Cell& from, Cell& to);
    bool IsMoveUp() const
    {
        return !IsMoved && Template->Mover && Template->Mover->MovementType == PieceMovementType::BackwardIfNotMoved;
    }

private:
    friend class PieceStore;
    friend class GridSnapshot;
    template <class T> static const T* Part(const std::optional<T>& part) { return part ? &*part : nullptr; }
    void ChangeState();

    struct Lists
    {
        explicit Lists(std::pmr::memory_resource* memory) : Children(memory), Damagers(memory) {}
        std::pmr::vector<PieceInstanceId> Children;
        std::pmr::vector<int> Damagers;
    };
    Lists* _lists = nullptr;
    bool _isOnBoard = false, _isMaybeUnused = false;  // the store's
};
}  // namespace Core
