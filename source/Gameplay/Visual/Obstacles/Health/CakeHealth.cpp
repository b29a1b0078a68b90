#include "Gameplay/Visual/Obstacles/Health/CakeHealth.h"
#include "Engine/Data/Assets.h"

void CakeHealth::Fields(FieldList& f) { f.FIELDS(_pieceIcons, _imgPieceIcon); }

void CakeHealth::OnHealthChange(int health)
{
    if (health >= 1 && size_t(health) < _pieceIcons.size()) _imgPieceIcon->Shown = _pieceIcons[size_t(health) - 1];
}
