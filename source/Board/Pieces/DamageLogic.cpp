#include "Board/Pieces/DamageLogic.h"

namespace Core
{
bool DamageLogic::CanBeDamaged(DamageType damage, PieceId damageBy, PieceInstanceId damager)
{
    if (!damager.IsNone() && !_piece.Damage()->DamagePerCell)
    {
        if (_piece.HasDamager(damager.Value)) return false;
        _piece.AddDamager(damager.Value);
    }
    if (damage == DamageType::PowerUp) return true;
    if (!Has(_piece.AcceptedDamage(), damage)) return false;
    return !Has(damage, DamageType::OnlyDamagerPiece) || damageBy == _piece.Damager;
}
}  // namespace Core
