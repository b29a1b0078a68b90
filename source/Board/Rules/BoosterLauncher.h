#pragma once
#include "Board/Grid/LockedPieces.h"
#include "Board/Rules/PieceDestroyer.h"

namespace Core
{
class BoosterLauncherPropellerHandler;

// Blasts boosters: strikes the cells of their patterns, then launches whatever else they set off.
class BoosterLauncher
{
public:
    using Pieces = std::pmr::vector<PieceData*>;

    BoosterLauncher(LogicRandom& random, PieceDestroyer& destroyer, GridData& gridData, GoalTracker& goalTracker,
        LockedPiecesLogic& lockedPiecesLogic, LockedPiecesInput& lockedPiecesInput,
        BoosterLauncherPropellerHandler& propellerHandler);

    // Null when it has blasted already. The other piece is the one that a disco was swapped with.
    LaunchChange* Launch(PieceData& piece, const PieceData* other = nullptr);

    bool DecreaseBlastTimers();  // one drop passes; false when nobody waits for it
    void LockReadyToLaunchBoosters(Pieces& lockedBoosters);
    bool PendingBoosterExists() const;  // one that waits or is ready

private:
    // A piece of the board, or one of the boosters that it carries.
    struct BoosterToBlast
    {
        PieceData& Piece;
        const BoosterData* Data;
        Vector2Int Coord;  // where the blast is centred
        bool IsChild = false;

        PieceId Id() const { return Piece.Id; }
        PieceInstanceId InstanceId() const { return Piece.UniqueId; }
        bool HasDamageType(BoosterDamageType flag) const { return Has(Data->DamageType, flag); }
    };

    LaunchChange* LaunchInternal(const BoosterToBlast& booster, const PieceData* other);
    bool CountLaunch(Vector2Int coord);  // false: they would never end
    bool BlastOrUndo(const BoosterToBlast& booster, const PieceData* other, LaunchChange& launch);
    bool Blast(const BoosterToBlast& booster, const PieceData* other, LaunchChange& launch);
    void LaunchOthers(const BoosterToBlast& booster, LaunchChange& launch);

    void DamageCell(const BoosterToBlast& booster, Vector2Int target, PieceInstanceId damager, LaunchChange& launch);
    void DamageArea(const BoosterToBlast& booster, Vector2Int reach, PieceInstanceId damager, LaunchChange& launch);
    void DamageRadial(const BoosterToBlast& booster, LaunchChange& launch);
    void DamageHorizontal(const BoosterToBlast& booster, LaunchChange& launch, int lineCount);
    void DamageVertical(const BoosterToBlast& booster, LaunchChange& launch, int lineCount);
    void DamageVerticalForce(const BoosterToBlast& booster, LaunchChange& launch);
    void DamagePlus(const BoosterToBlast& booster, LaunchChange& launch);
    void DamageWholeGrid(const BoosterToBlast& booster, LaunchChange& launch);
    bool DamageTargetOrRandom(const BoosterToBlast& booster, LaunchChange& launch);
    void DamageDisco(const BoosterToBlast& booster, const PieceData* other, LaunchChange& launch);
    void DamageNormalDisco(const BoosterToBlast& booster, const PieceData* other, LaunchChange& launch);

    void ConversionBooster(const BoosterToBlast& booster, LaunchChange& launch);
    void ConvertPieceToBooster(const BoosterToBlast& booster, LaunchChange& launch, Cell& cell, Pieces& boosters);
    void LaunchChildBoosters(const BoosterToBlast& booster, LaunchChange& launch);
    void LaunchChildrenOnTarget(const BoosterToBlast& booster, LaunchChange& launch);
    void CreateBoosterOnTarget(PieceId id, LaunchChange& launch, Cell& cell, Pieces& boosters);
    void LaunchCreatedBoosters(const BoosterToBlast& booster, LaunchChange& launch, const Pieces& boosters);
    Cell* FindTarget(const BoosterToBlast& booster, LaunchChange& launch);

    LogicRandom& _random;
    PieceDestroyer& _destroyer;
    GridData& _gridData;
    GoalTracker& _goalTracker;
    LockedPiecesLogic& _lockedPiecesLogic;
    LockedPiecesInput& _lockedPiecesInput;
    BoosterLauncherPropellerHandler& _propellerHandler;
    ConversionLockPieceController _conversionLocker;
    ConversionLockPieceController* _tempLocker = nullptr;  // only while the bombs of a disco bomb go off
    int _nestedLaunches = 0;
    int _launches = 0;  // since the outermost one began
};
}  // namespace Core
