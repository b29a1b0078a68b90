/*
 * Sorts a swap into one relation by testing for missing pieces first, then boosters, then
 * movability.
 */
#pragma once
#include "Board/Pieces/PieceData.h"
#include <stdexcept>

namespace Core
{
// What the two sides of a swap are to each other.
enum class MatchRelation { Pieces, BoosterAndPiece, Boosters, PieceAndBlocker, PieceAndEmpty, NotMovable };

inline MatchRelation GetRelation(const PieceData* piece1, const PieceData* piece2)
{
    using enum MatchRelation;
    if (!piece1 && !piece2) throw std::invalid_argument("Both pieces are null");
    if (!piece1 || !piece2) return PieceAndEmpty;
    bool booster1 = piece1->Type == PieceType::Booster, booster2 = piece2->Type == PieceType::Booster;
    if (booster1 && booster2) return Boosters;
    if (booster1 || booster2) return BoosterAndPiece;
    // Order counts: a movable piece1 with a fixed piece2 gives PieceAndBlocker, the reverse
    // NotMovable. Boosters never get this far.
    if (piece1->IsMovable) return piece2->IsMovable ? Pieces : PieceAndBlocker;
    return NotMovable;
}
}  // namespace Core
