#pragma once
#include "Meta/Tournament/Team/TeamTournamentWidget.h"
#include "Meta/Tournament/TeamBattle/TeamBattleJoinTeamDialog.h"
#include "Meta/Tournament/TeamBattle/TeamsTournamentDialog.h"

// The widget of the team battle, in which teams compete with each other.
class TeamsTournamentController : public TeamTournamentWidget
{
    void SetItemUI() override;
    bool CanShowDialog() const override;
    Task<> OpenByItself() override;
    Task<> OpenByTap() override;

    Service<TeamBattleSchedule> _schedule;
    Service<TeamsTournamentDef> _tournamentDef;
    Service<TeamsTournamentDialog::Factory> _tournamentDialog;
    Service<TeamBattleJoinTeamDialog::Factory> _joinTeamDialog;
};
