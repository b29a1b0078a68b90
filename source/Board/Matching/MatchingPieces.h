#pragma once
#include "Board/Pieces/PieceData.h"

namespace Core
{
// Like pieces that touch one another.
struct MatchingPieces
{
    PieceData* SelectedPiece = nullptr;  // where the search began, when the player's move led there
    std::vector<PieceData*> Pieces;      // in search order; in a 2x2 block the first one comes twice

    std::string ToString() const;
    std::string PrettyPrint(int height, int width) const;
};
}  // namespace Core
