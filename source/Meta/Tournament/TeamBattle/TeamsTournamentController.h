#pragma once

#include "Meta/Tournament/Team/TeamTournamentWidget.h"
#include "Meta/Tournament/TeamBattle/TeamBattleJoinTeamDialog.h"
#include "Meta/Tournament/TeamBattle/TeamsTournamentDialog.h"

// The widget of the team battle, in which teams compete with each other.
class TeamsTournamentController : public TeamTournamentWidget
{
public:
    void Init(TeamBattleSchedule& schedule, TeamsTournamentDef& tournamentDef,
        TeamsTournamentDialog::Factory& tournamentDialog, TeamBattleJoinTeamDialog::Factory& joinTeamDialog);

private:
    void SetItemUI() override;
    bool CanShowDialog() const override;
    Task<> OpenByItself() override;
    Task<> OpenByTap() override;

    TeamBattleSchedule* _schedule = nullptr;
    TeamsTournamentDef* _tournamentDef = nullptr;
    TeamsTournamentDialog::Factory* _tournamentDialog = nullptr;
    TeamBattleJoinTeamDialog::Factory* _joinTeamDialog = nullptr;
};
