#pragma once
#include "Meta/Tournament/Team/TeamTournamentWidget.h"
#include "Meta/Tournament/TeamChest/JoinTeamChestDialog.h"
#include "Meta/Tournament/TeamChest/TeamChestJoinTeamDialog.h"

class TournamentPrizes;

// The widget of the team chest, which a team fills together.
class InTeamTournamentController : public TeamTournamentWidget
{
public:
    void Created() override;

private:
    void OnPlayerReturned() override;
    void SetItemUI() override;
    bool CanShowDialog() const override;
    Task<> OpenByItself() override;
    Task<> OpenByTap() override;
    Task<> LoadData();

    Service<TeamChestSchedule> _schedule;
    Service<InTeamTournamentDef> _tournamentDef;
    Service<ITournamentApi> _tournamentApi;
    Service<InTeamTournamentDialog::Factory> _tournamentDialog;
    Service<JoinTeamChestDialog::Factory> _introductionDialog;
    Service<TeamChestJoinTeamDialog::Factory> _joinTeamDialog;
    Service<TournamentPrizes> _prizes;
};
