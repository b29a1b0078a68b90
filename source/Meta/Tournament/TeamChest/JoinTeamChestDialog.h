#pragma once

#include "Meta/Tournament/Parts/TournamentPrompt.h"
#include "Meta/Tournament/TeamChest/InTeamTournamentDialog.h"

// Introduces each period of the team chest, until the player has gone on from here or won a level in it.
class JoinTeamChestDialog : public TournamentPrompt
{
public:
    using Factory = SpawnableFactoryAsync<JoinTeamChestDialog>;

    void Init(TeamChestSchedule& schedule, InTeamTournamentDialog::Factory& teamChestDialog);

private:
    TournamentPeriod Period() const override;
    Task<> Proceed() override;

    TeamChestSchedule* _schedule = nullptr;
    InTeamTournamentDialog::Factory* _teamChestDialog = nullptr;
};
