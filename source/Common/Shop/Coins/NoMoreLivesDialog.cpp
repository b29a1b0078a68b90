#include "Common/Shop/Coins/NoMoreLivesDialog.h"
#include "Common/Controls/SetUsableOrGrey.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Shop/Coins/CoinPurchases.h"
#include "Common/Shop/Storefront/ShopOpener.h"
#include "Common/Sound/AudioPlayer.h"
#include "Common/Text/Scrivo.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Inventory/IInventoryApi.h"
#include "Framework/Inventory/UserInventory.h"
#include "Framework/Storage/StorageTopics.h"

void NoMoreLivesDialog::Created()
{
    AnimatedDialog::Created();
    _walletUpdates->Subscribe(Life(), [this](const DoneWalletUpdate&) { SetUi(); });
}

void NoMoreLivesDialog::Started()
{
    SetUi();
    OnPress(*_btnRefill, [this] { return Refill(); });
    OnPressOnce(*_btnFreeLives, [this] { return TakeFreeLives(); });

    const size_t gifts = GiftsToTake().size();
    SetUsableOrGrey(*_btnFreeLives, gifts > 0);
    _offer->SetActive(gifts > 0);
    _reason->SetActive(gifts == 0);
    _badge->SetActive(gifts > 0);
    _txtBadge->SetText(gifts > 0 ? _language->Number(int64_t(gifts)) : "");
}

void NoMoreLivesDialog::SetUi()
{
    _txtCurrentHearts->SetText(_language->Number(GetHeart(*_wallet)));
    if (_isFilling) return;  // what it has offered stays in sight while it closes
    const std::optional<int> price = _purchases->GetRefillPrice();
    _txtPrice->SetText(_language->Number(price.value_or(0)));
    SetUsableOrGrey(*_btnRefill, price.has_value());
}

Task<> NoMoreLivesDialog::Refill()
{
    const std::optional<int> price = _purchases->GetRefillPrice();
    if (price && !_purchases->CanAfford(*price))
        co_return co_await _shop->OpenShop({.Cart = CartType::NoMoreLive,
            .Path = "Game > ReplayDialog > NoMoreLivesDialog",
            .Reason = "Heart",
            .ToastKey = "NotEnoughMoney"});

    _isFilling = true;
    const bool isFilled = co_await _purchases->RefillHearts();
    if (isFilled) _heartsSound->PlayForget();
    if (!Exists()) co_return;
    if (isFilled) co_return co_await CloseAnimatedAsync();
    _isFilling = false;
    SetUi();
}

std::vector<std::string> NoMoreLivesDialog::GiftsToTake() const
{
    std::vector<std::string> ids;
    for (const auto& [key, gift] : _inventory->Items) ids.push_back(gift.Id);
    std::ranges::reverse(ids);
    ids.resize(std::min<size_t>(ids.size(), CoinPurchases::FullHearts));
    return ids;
}

Task<> NoMoreLivesDialog::TakeFreeLives()
{
    _isFilling = true;
    for (const std::string& id : GiftsToTake()) Caught(_inventoryApi->ClaimItem(id)).Forget();
    _heartsSound->PlayForget();
    return CloseAnimatedAsync();
}

void NoMoreLivesDialog::Fields(FieldList& f)
{
    f.FIELDS(_txtCurrentHearts, _txtPrice, _btnRefill, _btnFreeLives, _offer, _reason, _badge, _txtBadge, _heartsSound);
}
