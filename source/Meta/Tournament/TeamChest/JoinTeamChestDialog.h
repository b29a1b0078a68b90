#pragma once
#include "Meta/Tournament/Parts/TournamentPrompt.h"
#include "Meta/Tournament/TeamChest/InTeamTournamentDialog.h"

// Introduces each period of the team chest, until the player has gone on from here or won a level in it.
class JoinTeamChestDialog : public TournamentPrompt
{
public:
    using Factory = SpawnableFactoryAsync<JoinTeamChestDialog>;

private:
    TournamentPeriod Period() const override;
    Task<> Proceed() override;

    Service<TeamChestSchedule> _schedule;
    Service<InTeamTournamentDialog::Factory> _teamChestDialog;
};
