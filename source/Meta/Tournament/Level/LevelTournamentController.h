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

    void Init(LevelTournamentDef& tournamentDef, TournamentTime& tournamentTime,
        LevelTournamentDialog::Factory& levelTournamentFactory, TournamentRewardDialog::Factory& rewardFactory,
        JoinTournamentDialog::Factory& joinFactory);

private:
    void SetItemUI() override;
    bool CanShowDialog() const override;
    Task<> OpenByItself() override;
    Task<> OpenByTap() override;
    Task<> ShowTimer();

    LevelTournamentDef* _tournamentDef = nullptr;
    TournamentTime* _tournamentTime = nullptr;
    LevelTournamentDialog::Factory* _levelTournamentFactory = nullptr;
    TournamentRewardDialog::Factory* _rewardFactory = nullptr;
    JoinTournamentDialog::Factory* _joinFactory = nullptr;
};
