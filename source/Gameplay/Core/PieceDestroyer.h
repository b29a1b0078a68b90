#pragma once
#include "Gameplay/Core/GridData.h"

namespace Core
{
class ConversionLockPieceController;

class PieceDestroyer
{
public:
    // The changes of a hit are appended to output.
    void Damage(Cell* cell, DamageType damage, PieceId damageBy, PieceInstanceId damager, ConversionLockPieceController* tempLock, std::pmr::vector<Change*>& output);
    void Damage(PieceData& piece, DamageType damage, PieceId damageBy, PieceInstanceId damager, ConversionLockPieceController* tempLock, PieceData* hittedPiece, std::pmr::vector<Change*>& output);
    DestroyChange* Destroy(PieceData& piece, bool targetForEachChild);
    PieceInstanceId GetNewDamager();
};
}  // namespace Core
