#pragma once

#include "Meta/Merge/Gifts/MergeMagnetDialog.h"

class Countdown;
class GameRewardAnimations;
class IBankApi;
class LoadingPanel;
class MergeMagnetTime;
class UserWallet;
struct DoneWalletUpdate;
struct IOnlineTime;

// The merge screen's widget of the free magnet: there on three days of each week, until it has been claimed.
class MergeMagnetController : public Component
{
public:
    static constexpr int UnlockLevel = 24;  // levels won
    static constexpr int FreeSeconds = 60;

    void Init(MergeMagnetTime& magnetTime, IOnlineTime& onlineTime, UserWallet& wallet, IBankApi& bank,
        LoadingPanel& loading, MergeMagnetDialog::Factory& magnetDialog, GameRewardAnimations& rewards,
        Topic<DoneWalletUpdate>& walletUpdates);
    void Started() override;
    void Fields(FieldList& f) override;

private:
    bool IsClaimOpen();
    void SetItemUI();
    Task<> ShowTimer();
    Task<> ShowMagnetDialog();
    void SetMagnetClaimTs();

    Ref<Button> _btnMagnet;
    Ref<Countdown> _txtTimer;
    int64_t _endTs = 0;  // of this week's days

    MergeMagnetTime* _magnetTime = nullptr;
    IOnlineTime* _onlineTime = nullptr;
    UserWallet* _wallet = nullptr;
    IBankApi* _bank = nullptr;
    LoadingPanel* _loading = nullptr;
    MergeMagnetDialog::Factory* _magnetDialog = nullptr;
    GameRewardAnimations* _rewards = nullptr;
};
