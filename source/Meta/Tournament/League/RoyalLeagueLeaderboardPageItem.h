#pragma once
#include "Framework/Bank/BankItem.h"
#include "Meta/Leaderboard/LeaderboardPageItem.h"

#include <span>

class RewardIcon;

// A player in the royal league, with the first item of their rank's prize.
class RoyalLeagueLeaderboardPageItem : public LeaderboardPageItem
{
public:
    void SetPrize(std::span<const BankItem> prize);  // empty: the rank has none

    void Fields(FieldList& f) override;

private:
    Ref<RewardIcon> _prize;
};
