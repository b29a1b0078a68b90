#include "Gameplay/UI/Goals/GoalItem.h"
#include "Gameplay/UI/HudServices.h"

void GoalItem::SetItemData(Core::PieceId pieceId, int remainingCount, bool showCount)
{
    _imgGoalIcon->Shown = _services->IconOf(pieceId);
    _objTick->SetActive(!showCount && remainingCount < 1);
    _objCross->SetActive(!showCount && remainingCount >= 1);
    _txtCount->SetText(showCount ? _services->Number(remainingCount) : "");
}
