#include "Meta/Tournament/TeamBattle/TeamsTournamentTeamItem.h"

#include "Common/Menu/Widgets/RewardIcon.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Tournament/TournamentDefs.h"
#include "Meta/Tournament/Parts/Ranks.h"

static std::string InGroupsOfThree(int amount)  // 12 500
{
    std::string digits = std::to_string(amount);
    for (auto gap = std::ssize(digits) - 3; gap > 0; gap -= 3) digits.insert(size_t(gap), " ");
    return digits;
}

void TeamsTournamentTeamItem::SetItemData(const TeamLeaderboardRecord& data)
{
    TeamLeaderboardItem::SetItemData(data);
    const std::vector<BankItem> prize = PrizeOfRank(_tournamentDef->TopTeamPrizes, data.Score > 0 ? data.Rank : 0);
    _prize->Owner().SetActive(!prize.empty());
    if (prize.empty()) return;
    _prize->SetIcon(prize.front());
    _prize->SetText(InGroupsOfThree(prize.front().Value));
}

bool TeamsTournamentTeamItem::MayHaveMedal(const TeamLeaderboardRecord& data) const { return data.Score > 0; }

void TeamsTournamentTeamItem::Fields(FieldList& f)
{
    TeamLeaderboardItem::Fields(f);
    f.FIELDS(_prize);
}
