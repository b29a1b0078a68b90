#pragma once
#include "Framework/Bank/BankItem.h"
#include "Meta/Leaderboard/LeaderboardPageItem.h"

#include <span>

class RewardIcon;

// A team mate in a tournament of teams. Medal and prize are only for one who has scored.
class MemberRankingItem : public LeaderboardPageItem
{
public:
    void ShowMember(const LeaderboardRecord& record, std::span<const BankItem> prizeOfRank);
    void ShowSeparator();  // in the card's place

    void Fields(FieldList& f) override;

private:
    bool MayHaveMedal(const LeaderboardRecord& record) const override;

    Ref<RewardIcon> _prize;
    Ref<SceneObject> _separator;
};
