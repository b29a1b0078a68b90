#include "Meta/Tournament/League/RoyalLeagueLeaderboardPageItem.h"

#include "Common/Menu/Widgets/RewardIcon.h"
#include "Engine/Scene/Scene.h"

void RoyalLeagueLeaderboardPageItem::SetPrize(std::span<const BankItem> prize)
{
    _prize->Owner().SetActive(!prize.empty());
    if (prize.empty()) return;
    _prize->Style = IsCoin(prize.front()) ? AmountStyle::Number : AmountStyle::Value;
    _prize->Set(prize.front());
}

void RoyalLeagueLeaderboardPageItem::Fields(FieldList& f)
{
    LeaderboardPageItem::Fields(f);
    f.FIELDS(_prize);
}
