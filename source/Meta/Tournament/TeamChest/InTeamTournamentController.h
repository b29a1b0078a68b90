#pragma once

#include "Meta/Tournament/Team/TeamTournamentWidget.h"
#include "Meta/Tournament/TeamChest/JoinTeamChestDialog.h"
#include "Meta/Tournament/TeamChest/TeamChestJoinTeamDialog.h"

class TournamentPrizes;

// The widget of the team chest, which a team fills together.
class InTeamTournamentController : public TeamTournamentWidget
{
public:
    void Init(TeamChestSchedule& schedule, InTeamTournamentDef& tournamentDef, ITournamentApi& tournamentApi,
        InTeamTournamentDialog::Factory& tournamentDialog, JoinTeamChestDialog::Factory& introductionDialog,
        TeamChestJoinTeamDialog::Factory& joinTeamDialog, TournamentPrizes& prizes);
    void Created() override;

private:
    void OnPlayerReturned() override;
    void SetItemUI() override;
    bool CanShowDialog() const override;
    Task<> OpenByItself() override;
    Task<> OpenByTap() override;
    Task<> LoadData();

    TeamChestSchedule* _schedule = nullptr;
    InTeamTournamentDef* _tournamentDef = nullptr;
    ITournamentApi* _tournamentApi = nullptr;
    InTeamTournamentDialog::Factory* _tournamentDialog = nullptr;
    JoinTeamChestDialog::Factory* _introductionDialog = nullptr;
    TeamChestJoinTeamDialog::Factory* _joinTeamDialog = nullptr;
    TournamentPrizes* _prizes = nullptr;
};
