#pragma once
#include "Meta/Tournament/Team/JoinTeamPrompt.h"
#include "Meta/Tournament/TeamBattle/TeamBattleSchedule.h"

// The team battle for a player without a team.
class TeamBattleJoinTeamDialog : public JoinTeamPrompt
{
public:
    using Factory = SpawnableFactoryAsync<TeamBattleJoinTeamDialog>;

private:
    TournamentPeriod Period() const override { return _schedule->Period(); }

    Service<TeamBattleSchedule> _schedule;
};
