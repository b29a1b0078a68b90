#pragma once
#include "Board/Pieces/PieceData.h"

namespace Core
{
// Whether a piece accepts a hit, judged by its own damage part alone. Moves are judged by PieceDestroyer, which also
// looks at health, locks and owners.
class DamageLogic
{
public:
    explicit DamageLogic(PieceData& piece) : _piece(piece) {}  // a piece with a damage part

    bool CanBeDamaged(DamageType damage, PieceId damageBy, PieceInstanceId damager);  // and remembers the damager

private:
    PieceData& _piece;
};
}  // namespace Core
