#pragma once
#include "Board/Grid/GridData.h"
#include "Board/Matching/DetectedShape.h"
#include <limits>

namespace Core
{
class ConversionLockPieceController;

// In the order they happened. An empty entry stands for something that left nothing to show.
using ChangeList = std::pmr::vector<Change*>;

// What strikes a piece.
struct Hit
{
    DamageType Type{};
    PieceId By{};                                       // the kind that sent it
    PieceInstanceId Damager = PieceInstanceId::None;    // the sweep it belongs to: most pieces feel each one once
    ConversionLockPieceController* TempLock = nullptr;  // what this blast has struck already
};

// The one place where pieces are hurt. A hit is led to the piece that owns the one struck and judged there; it lowers
// health, collects goals and removes what has none left. The changes are appended to the output.
class PieceDestroyer
{
public:
    void Init(GridData& gridData, GoalTracker& goalTracker, LockedPiecesLogic& lockedPiecesLogic);

    void Damage(Cell* cell, const Hit& hit, ChangeList& output);  // top, middle and bottom, down to a blocker
    void DamageSurroundings(Vector2Int centre, const Hit& hit, ChangeList& output);  // the four neighbours

    // False when the hit was not even judged: the piece is locked, spent or has lost its owner.
    bool Damage(PieceData& piece, const Hit& hit, ChangeList& output);
    bool CanBeDamaged(PieceData& piece, const Hit& hit);  // and remembers the damager

    // Removes the piece, or the owner it stands for, whatever its health. A booster is set to launch instead.
    DestroyChange* Destroy(PieceData& piece, bool targetForEachChild);

    // Removes a match and makes its booster.
    Change* ApplyDetectedShape(DetectedShape& found, bool isAutoMatch);
    static Vector2Int GetOriginalPieceCoord(DetectedShape& found);  // where the booster goes; may sort the pieces
    bool IsForBooster(Vector2Int cell) const { return cell == _boosterPlace; }  // of the match being removed

    PieceInstanceId GetNewDamager() { return {_index++}; }

private:
    bool DamageInternal(PieceData& piece, const Hit& hit, PieceData* struckChild, ChangeList& output);
    void DamageIndividualChild(PieceData& piece, PieceData& child, const Hit& hit, ChangeList& output);
    bool DamageHittedChild(PieceData& piece, const Hit& hit, ChangeList& output);
    bool DamageLastChild(PieceData& piece, const Hit& hit, ChangeList& output);
    bool DamageChild(PieceData& piece, size_t index, PieceData& child, const Hit& hit, ChangeList& output);
    PieceData* GetHittableChild(const PieceData& piece, size_t index) const;
    void ApplyDamageOnPiece(PieceData& piece, const Hit& hit, bool targetForEachChild, ChangeList& output);
    void DestroyKind(PieceId kind, Change& parent);
    DestroyChange* DestroyOwn(PieceData& piece, bool targetForEachChild);
    void CollectGoalOfChildren(const PieceData& piece, DestroyChange& change);
    Change* MakeMatchChange(const PieceData* booster, std::span<const PiecePointer> matched, bool isAutoMatch);
    void TakeOver(Change& destroyed, GoalMap& goals, ChangeList& output);

    GridData* _gridData = nullptr;
    GoalTracker* _goalTracker = nullptr;
    LockedPiecesLogic* _lockedPiecesLogic = nullptr;
    int _index = std::numeric_limits<int>::min();  // of the next damager
    int _nestedHits = 0;
    std::optional<Vector2Int> _boosterPlace;
};
}  // namespace Core
