#pragma once
#include "Meta/Leaderboard/TeamLeaderboardItem.h"

class RewardIcon;
class TeamsTournamentDef;

// A team in the battle. Medal and prize are only for one that has scored.
class TeamsTournamentTeamItem : public TeamLeaderboardItem
{
public:
    void SetItemData(const TeamLeaderboardRecord& data) override;

    void Fields(FieldList& f) override;

private:
    bool MayHaveMedal(const TeamLeaderboardRecord& data) const override;

    Ref<RewardIcon> _prize;
    Service<TeamsTournamentDef> _tournamentDef;
};
