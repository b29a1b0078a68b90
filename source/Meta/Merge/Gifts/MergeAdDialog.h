#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class AdManager;
class Countdown;
class DynamicTexts;
class IBankApi;
class LocalPushManager;
class MergePrizeReveal;
class PlayerPrefsPro;
class Scrivo;
class Toast;
class UserWallet;
struct IOnlineTime;

// Gems for watching an advert.
class MergeAdDialog : public AnimatedUIAsync<MergeAdDialog>
{
public:
    static constexpr int Gems = 3;

    void SetReveal(MergePrizeReveal& reveal);  // of the screen that gives the gems

    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> ShowTimer();
    Task<> ShowAdd();
    void BeginPause();

    Ref<Button> _btnView;
    Ref<Countdown> _countdown;
    Ref<Scrivo> _txtTimer;

    Service<UserWallet> _wallet;
    Service<IOnlineTime> _onlineTime;
    Service<DynamicTexts> _texts;
    Service<AdManager> _adManager;
    Service<Toast> _toast;
    Service<IBankApi> _bank;
    Service<PlayerPrefsPro> _preferences;
    Service<LocalPushManager> _pushManager;

    Ref<MergePrizeReveal> _reveal;
};
