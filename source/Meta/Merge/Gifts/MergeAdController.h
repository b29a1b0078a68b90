#pragma once
#include "Meta/Merge/Gifts/MergeAdDialog.h"

class Countdown;
struct DoneWalletUpdate;

// The merge screen's widget of the advert: ready, or counting down the pause after the last one.
class MergeAdController : public Component
{
public:
    Task<> OpenAdPanel();

    void Created() override;
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> ShowTimer();
    void ShowPanel(bool isReady);

    Ref<Button> _btnTimerPanel;
    Ref<Countdown> _txtAdTimer;
    Ref<SceneObject> _readyPanel;
    Ref<MergePrizeReveal> _reveal;

    Service<UserWallet> _wallet;
    Service<IOnlineTime> _onlineTime;
    Service<MergeAdDialog::Factory> _adDialog;
    Service<Topic<DoneWalletUpdate>> _walletUpdates;
};
