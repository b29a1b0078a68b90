#include "Meta/Tournament/Team/MemberRankingItem.h"

#include "Common/Menu/Widgets/RewardIcon.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Tournament/Leaderboard.h"

void MemberRankingItem::ShowMember(const LeaderboardRecord& record, std::span<const BankItem> prizeOfRank)
{
    Owner().SetActive(true);
    _separator->SetActive(false);
    SetItemData(record, 0);

    const bool hasPrize = record.Score > 0 && !prizeOfRank.empty();
    _prize->Owner().SetActive(hasPrize);
    if (hasPrize) _prize->Set(prizeOfRank.front());
}

void MemberRankingItem::ShowSeparator()
{
    Owner().SetActive(false);
    _separator->SetActive(true);
}

bool MemberRankingItem::MayHaveMedal(const LeaderboardRecord& record) const { return record.Score > 0; }

void MemberRankingItem::Fields(FieldList& f)
{
    LeaderboardPageItem::Fields(f);
    f.FIELDS(_prize, _separator);
}
