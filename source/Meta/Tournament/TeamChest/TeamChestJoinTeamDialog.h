#pragma once
#include "Meta/Tournament/Team/JoinTeamPrompt.h"
#include "Meta/Tournament/TeamChest/TeamChestSchedule.h"

// The team chest for a player without a team.
class TeamChestJoinTeamDialog : public JoinTeamPrompt
{
public:
    using Factory = SpawnableFactoryAsync<TeamChestJoinTeamDialog>;

private:
    TournamentPeriod Period() const override { return _schedule->Period(); }

    Service<TeamChestSchedule> _schedule;
};
