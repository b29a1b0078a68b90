#pragma once

#include "Meta/Tournament/Level/LevelTournamentDialog.h"

class IBankApi;
class LevelTournamentDef;
class RewardIcon;
class UserWallet;

// Welcomes a player whose win has entered them into a level tournament. Its only button closes it and grants the gift.
class TournamentRewardDialog : public AnimatedUIAsync<TournamentRewardDialog>
{
public:
    void Init(IBankApi& bankApi, UserWallet& userWallet, LevelTournamentDef& tournamentDef, TournamentMarks& marks,
        LevelTournamentDialog::Factory& tournamentDialog);
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> BtnCloseClicked();

    Ref<RewardIcon> _giftIcon;
    IBankApi* _bankApi = nullptr;
    UserWallet* _userWallet = nullptr;
    LevelTournamentDef* _tournamentDef = nullptr;
    TournamentMarks* _marks = nullptr;
    LevelTournamentDialog::Factory* _tournamentDialog = nullptr;
};
