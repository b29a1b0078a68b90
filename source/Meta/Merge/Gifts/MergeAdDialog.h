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

    void Init(UserWallet& wallet, IOnlineTime& onlineTime, DynamicTexts& texts, AdManager& adManager, Toast& toast,
        IBankApi& bank, PlayerPrefsPro& preferences, LocalPushManager& pushManager);
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> ShowTimer();
    Task<> ShowAdd();
    void BeginPause();

    Ref<Button> _btnView;
    Ref<Countdown> _countdown;
    Ref<Scrivo> _txtTimer;
    Ref<MergePrizeReveal> _reveal;

    UserWallet* _wallet = nullptr;
    IOnlineTime* _onlineTime = nullptr;
    DynamicTexts* _texts = nullptr;
    AdManager* _adManager = nullptr;
    Toast* _toast = nullptr;
    IBankApi* _bank = nullptr;
    PlayerPrefsPro* _preferences = nullptr;
    LocalPushManager* _pushManager = nullptr;
};
