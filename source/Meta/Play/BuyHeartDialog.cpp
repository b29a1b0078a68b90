#include "Meta/Play/BuyHeartDialog.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Shop/Coins/CoinPurchases.h"
#include "Common/Shop/Storefront/ShopOpener.h"
#include "Common/Text/Language.h"
#include "Common/Text/Scrivo.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Inventory/UserInventory.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Time/IOnlineTime.h"
#include "Meta/Rewards/FlightTargets.h"
#include "Meta/Rewards/GameRewardAnimations.h"

#include <algorithm>

void BuyHeartDialog::Created()
{
    AnimatedDialog::Created();
    _walletUpdates->Subscribe(Life(), [this](const DoneWalletUpdate&) {
        if (!_isSelling) SetUi();  // what it has offered stays in sight while it closes
    });
    OnPress(*_btnRefill, [this] { return Btn_Refill_Clicked(); });
    OnPress(*_btnFreeLives, [this] { return Btn_FreeLive_Clicked(); });
    _freeLiveBadge->SetActive(!_inventory->Items.empty());
    _txtBadge->SetText(_language->Number(int64_t(_inventory->Items.size())));
    SetUi();
}

// Nothing is for sale while the hearts are full, or have no price.
BuyHeartDialog::Refill BuyHeartDialog::CurrentRefill() const
{
    const auto heart = _bankDef->Currencies.find(BankId::Heart);
    if (heart == _bankDef->Currencies.end() || heart->second.BaseValue <= 0) return {};
    const int capacity = BankUtility::GetMaxCapacity(heart->second, *_wallet, _time->UtcNowOffset());
    const int missing = capacity - std::clamp(GetHeart(*_wallet), 0, std::max(capacity, 0));
    return {.Hearts = missing, .Price = heart->second.BaseValue * missing};
}

void BuyHeartDialog::SetUi()
{
    const Refill refill = CurrentRefill();
    _txtCurrentHearts->SetText(_language->Number(GetHeart(*_wallet)));
    _txtPrice->SetText(_language->Number(refill.Price));
    const bool isFull = refill.Hearts <= 0;  // they may also have grown back meanwhile
    _btnRefill->Owner().SetActive(!isFull);
    _missing->SetActive(!isFull);
    _full->SetActive(isFull);
}

static Task<> FlyHearts(FlightTargets& targets, GameRewardAnimations& rewards, int count)
{
    targets.Start(BankId::Heart, count);
    const Task<> flight = rewards.SpawnRewardItem(BankId::Heart, 1, count);
    co_await flight.Ended();
    co_await targets.End(BankId::Heart);
}

Task<> BuyHeartDialog::Btn_Refill_Clicked()
{
    const Refill refill = CurrentRefill();
    if (refill.Hearts <= 0) co_return;
    if ((*_wallet)[BankId::Coin] < refill.Price)
    {
        co_await _shop->OpenShop({.Cart = CartType::BuyHeart, .ToastKey = "NotEnoughMoney"});
        co_return;
    }

    _isSelling = true;
    const bool isBought = co_await _purchases->BuyHearts(refill.Hearts, refill.Price);
    if (!Exists()) co_return;
    if (isBought)
        co_return co_await CloseThen(*this, [this, refill] { return FlyHearts(*_targets, *_rewards, refill.Hearts); });
    _isSelling = false;
    SetUi();
}

Task<> BuyHeartDialog::Btn_FreeLive_Clicked()
{
    const bool hasHearts = !_inventory->Items.empty() || _team->HasTeam();
    return CloseThen(*this,
        [this, hasHearts] { return hasHearts ? Task<>(_inventoryDoor->Create()) : Task<>(_joinTeamDoor->Create()); });
}

void BuyHeartDialog::Fields(FieldList& f)
{
    f.FIELDS(_txtCurrentHearts, _txtPrice, _btnRefill, _btnFreeLives, _freeLiveBadge, _txtBadge, _missing, _full);
}
