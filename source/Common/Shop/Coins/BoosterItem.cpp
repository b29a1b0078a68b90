#include "Common/Shop/Coins/BoosterItem.h"
#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Common/Controls/TabController.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/Bump.h"
#include "Common/Menu/Widgets/Countdown.h"
#include "Common/Shop/Coins/BoosterTutorial.h"
#include "Common/Shop/Coins/BoostersSettings.h"
#include "Common/Text/Scrivo.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Time/IOnlineTime.h"

namespace BoosterTab
{
constexpr std::string_view Lock = "Lock", Buy = "Buy", Active = "Active", Selected = "Selected", Infinite = "Infinite";
}

void BoosterItem::Created()
{
    const auto own = _settings->Settings.find(_boosterName);
    if (own == _settings->Settings.end()) throw Refused("there is no booster " + _boosterName);
    _activateLevel = own->second.UnlockLevel;
    _walletUpdates->Subscribe(Life(), [this](const DoneWalletUpdate&) { SetItem(); });  // a bundle may bring boosters
    OnPress(*_btnBuyBooster, [this] { return Btn_BuyBooster_Click(); });
    _btnSelect->AddListener([this] { SelectBooster(); }, Life());
    _btnDeselect->AddListener([this] { _tabController->ActivateItem(BoosterTab::Active); }, Life());
    SetItem();
}

bool BoosterItem::Selected() const { return IsOn(BoosterTab::Selected) || IsOn(BoosterTab::Infinite); }

bool BoosterItem::IsOn(std::string_view tab) const
{
    const TabItem* shown = _tabController->SelectedItem();
    return shown && shown->ItemName == tab;
}

void BoosterItem::SelectBooster()
{
    CloseTutorial();
    _tabController->ActivateItem(BoosterTab::Selected);
    Bump::Play(Owner());
}

// A booster that the player has chosen stays so for as long as there is one.
void BoosterItem::SetItem()
{
    int64_t endTs = 0;
    const bool isUnlimited = _wallet->IsCurrencyInfinite(_boosterName, _onlineTime->UtcNowOffset(), &endTs);
    const int count = (*_wallet)[_boosterName];
    _txtActiveBoosterCount->SetText(_language->Number(count));
    _txtUnlockLevel->SetText(_language->Number(_activateLevel + 1));

    if ((*_wallet)[BankId::Level] < _activateLevel) _tabController->ActivateItem(BoosterTab::Lock);
    else if (isUnlimited) TimerShow(endTs).Forget();
    else if (count <= 0) _tabController->ActivateItem(BoosterTab::Buy);
    else if (!IsOn(BoosterTab::Selected)) _tabController->ActivateItem(BoosterTab::Active);
}

Task<> BoosterItem::TimerShow(int64_t endTs)
{
    _tabController->ActivateItem(BoosterTab::Infinite);
    co_await _infiniteTimer->Run(endTs);
    SetItem();
}

Task<> BoosterItem::Btn_BuyBooster_Click()
{
    CloseTutorial();
    Ref<BuyBoosterDialog> dialog = co_await _buyDialogs->Create({_boosterName});
    _progression->purchaseData.SetPath("BoosterItem > " + _boosterName, "Booster");
    co_await WaitUntilGone(*dialog);
    if (Exists() && IsOn(BoosterTab::Active)) SelectBooster();
}

void BoosterItem::CloseTutorial()
{
    if (_boosterTutorial) _boosterTutorial->ForceClose();
}

void BoosterItem::Fields(FieldList& f)
{
    f.FIELDS(_boosterName, _tabController, _boosterTutorial, _txtActiveBoosterCount, _txtUnlockLevel, _infiniteTimer,
        _btnBuyBooster, _btnSelect, _btnDeselect);
}
