#include "Gameplay/UI/LevelEnd/OutOfMoveBoosterItem.h"
#include "Gameplay/UI/HudServices.h"

void OutOfMoveBoosterItem::SetItem(Core::PieceId pieceId, int count)
{
    _imgIcon->Shown = _services->IconOf(pieceId);
    _txtCount->SetText("x" + _services->Number(count));
}
