#pragma once
#include "Meta/Tournament/Level/LevelTournamentDialog.h"

class FlightTargets;
class GameRewardAnimations;
class IBankApi;
class LevelTournamentDef;
class RewardIcon;
class UserWallet;

// Welcomes a player whose win has entered them into a level tournament. Its only button closes it and grants the gift.
class TournamentRewardDialog : public AnimatedUIAsync<TournamentRewardDialog>
{
public:
    void Created() override;
    void Dispose() override;  // once the gift has landed: the next dialog would cover it
    void Fields(FieldList& f) override;

private:
    Task<> BtnCloseClicked();

    Ref<RewardIcon> _giftIcon;
    Task<> _giving;
    Service<IBankApi> _bankApi;
    Service<UserWallet> _userWallet;
    Service<LevelTournamentDef> _tournamentDef;
    Service<TournamentMarks> _marks;
    Service<GameRewardAnimations> _rewards;
    Service<FlightTargets> _targets;
    Service<LevelTournamentDialog::Factory> _tournamentDialog;
};
