#pragma once
#include "Common/Shop/Coins/BuyBoosterDialog.h"

class BoosterTutorial;
class Countdown;
class TabController;
class UserWallet;
struct BoostersSettings;
struct DoneWalletUpdate;
struct IOnlineTime;

// The slot of a booster that can be taken into a level: locked, to be bought, owned, chosen, or unlimited for a time.
class BoosterItem : public Component
{
public:
    const std::string& BoosterName() const { return _boosterName; }  // in the wallet
    bool Selected() const;                                           // an unlimited one always is
    void SelectBooster();

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void SetItem();
    bool IsOn(std::string_view tab) const;
    Task<> TimerShow(int64_t endTs);
    Task<> Btn_BuyBooster_Click();
    void CloseTutorial();

    std::string _boosterName;
    Ref<TabController> _tabController;
    Ref<Scrivo> _txtActiveBoosterCount, _txtUnlockLevel;
    Ref<Countdown> _infiniteTimer;
    Ref<Button> _btnBuyBooster, _btnSelect, _btnDeselect;
    Ref<BoosterTutorial> _boosterTutorial;  // optional

    Service<UserWallet> _wallet;
    Service<BuyBoosterDialog::Factory> _buyDialogs;
    Service<const IOnlineTime> _onlineTime;
    Service<ProgressionDataManager> _progression;
    Service<const Language> _language;
    Service<const BoostersSettings> _settings;
    Service<Topic<DoneWalletUpdate>> _walletUpdates;

    int _activateLevel = 0;
};
