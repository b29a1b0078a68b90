#pragma once
#include "Meta/Tournament/Level/JoinTournamentDialog.h"
#include "Meta/Tournament/Level/TournamentRewardDialog.h"
#include "Meta/Tournament/Parts/TournamentWidget.h"

// The level tournament's widget. A won level enters the player (TournamentEntry); they stay in that tournament, also
// beyond its end, until they have claimed.
class LevelTournamentController : public TournamentWidget
{
public:
    Task<bool> AutoOpenRewardDialog();  // a step of the menu's sequence, until the gift for joining is taken

private:
    void SetItemUI() override;
    bool CanShowDialog() const override;
    Task<> OpenByItself() override;
    Task<> OpenByTap() override;
    Task<> ShowTimer();

    Service<LevelTournamentDef> _tournamentDef;
    Service<TournamentTime> _tournamentTime;
    Service<LevelTournamentDialog::Factory> _levelTournamentFactory;
    Service<TournamentRewardDialog::Factory> _rewardFactory;
    Service<JoinTournamentDialog::Factory> _joinFactory;
};
