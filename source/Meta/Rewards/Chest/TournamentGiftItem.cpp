#include "Meta/Rewards/Chest/TournamentGiftItem.h"

#include "Common/Menu/Widgets/RewardIcon.h"
#include "Engine/Base/Format.h"
#include "Engine/Scene/Scene.h"

void TournamentGiftItem::SetItemData(const BankItem& item, int prizeCount, int maxColumnCount)
{
    _icon->Set(item);
    const int place = Owner().Index() + 1;
    if (_plusObj) _plusObj->SetActive(place != prizeCount && place % std::max(1, maxColumnCount) != 0);
}

void TournamentGiftItem::SetPlayItemData(int factor, const std::string& id)
{
    _icon->SetIcon({id, 1});
    _icon->SetText(Format("x{0}", factor));
}

void TournamentGiftItem::Fields(FieldList& f) { f.FIELDS(_icon, _plusObj); }
