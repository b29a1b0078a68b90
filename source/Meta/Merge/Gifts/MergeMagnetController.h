#pragma once
#include "Meta/Merge/Gifts/MergeMagnetDialog.h"

class Countdown;
class GameRewardAnimations;
class IBankApi;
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

    void Created() override;
    void Started() override;
    void Fields(FieldList& f) override;

private:
    bool IsClaimOpen(int64_t now) const;
    void SetItemUI();
    Task<> ShowTimer();
    Task<> ShowMagnetDialog();
    void SetMagnetClaimTs();

    Ref<Button> _btnMagnet;
    Ref<Countdown> _txtTimer;

    Service<MergeMagnetTime> _magnetTime;
    Service<IOnlineTime> _onlineTime;
    Service<UserWallet> _wallet;
    Service<IBankApi> _bank;
    Service<MergeMagnetDialog::Factory> _magnetDialog;
    Service<GameRewardAnimations> _rewards;
    Service<Topic<DoneWalletUpdate>> _walletUpdates;

    int64_t _endTs = 0;  // of this week's days
};
