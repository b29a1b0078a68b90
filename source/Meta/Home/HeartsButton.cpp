#include "Meta/Home/HeartsButton.h"

#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Text/Scrivo.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Inventory/UserInventory.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Time/IOnlineTime.h"

void HeartsButton::Created()
{
    _walletUpdates->Subscribe(Life(), [this](const DoneWalletUpdate&) { Refresh(); });
    _inventoryUpdates->Subscribe(Life(), [this](const DoneInventoryUpdate&) { Refresh(); });
    _teamUpdates->Subscribe(Life(), [this](const DoneTeamUpdate&) { Refresh(); });
    OnPress(*_btnInventory, [this] { return BtnInventoryClicked(); });
    Refresh();
}

void HeartsButton::Refresh()
{
    const int hearts = GetHeart(*_wallet);
    const size_t gifts = _inventory->Items.size();
    _txtFreeLives->SetText(std::to_string(gifts));
    _freeLivesPanel->SetActive(gifts > 0);
    _heartPlusPanel->SetActive(hearts < FullHearts);
    _btnInventory->Interactable = gifts > 0 || hearts < FullHearts || (hearts == FullHearts && !_myTeam->HasTeam());
}

Task<> HeartsButton::BtnInventoryClicked()
{
    const bool isUnlimited = _wallet->IsCurrencyInfinite(BankId::Heart, _onlineTime->UtcNowOffset());
    if (!isUnlimited && GetHeart(*_wallet) < FullHearts)
    {
        _progression->purchaseData.SetPath("MainMenu > BtnInventory > BuyHeart", BankId::Heart);
        co_await _buyHeartFactory->Create();
    }
    else if (isUnlimited || !_inventory->Items.empty() || _myTeam->HasTeam()) co_await _inventoryDoor->Create();
    else co_await _joinTeamDoor->Create();
}

void HeartsButton::Fields(FieldList& f) { f.FIELDS(_btnInventory, _txtFreeLives, _freeLivesPanel, _heartPlusPanel); }
