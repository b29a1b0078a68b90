#include "Common/Shop/Storefront/ShopDialog.h"
#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Common/Network/NetworkCaller.h"
#include "Common/Shop/Items/ShopShelf.h"
#include "Common/Shop/Store/Checkout.h"
#include "Framework/Sync/IStorageSync.h"

Task<> ShopDialog::Open()
{
    const Response refreshed = co_await _networkCaller->Invoke(
        [this] { return _storageSync->OnlineGet(_storeDefs->GetDef()); }, ConnectionType::ForceRetryCancel);
    if (!Exists()) co_return;
    if (refreshed.IsSuccessful()) co_await ShowStoreItems();
    else CloseAnimated();
}

Task<> ShopDialog::ShowStoreItems()
{
    Ref<ConnectingDialog> waiting = co_await _waitingDialogs->Create();
    const Task<bool> isReady = _checkout->WaitForStore();
    co_await isReady.Ended();
    waiting->CloseAnimated();
    if (!Exists()) co_return;

    if (!co_await isReady)
    {
        co_await PurchaseResultDialog::Show(*_resultDialogs, PurchaseResult::NotSupported);
        if (Exists()) CloseAnimated();
        co_return;
    }
    _shelf->DeleteAllItems();  // only now, so that the shelf is never bare
    for (int position = 0; const StoreItemData& entry : _checkout->GetAvailableItems())
    {
        if (!entry.OutOfStore) _shelf->Add(position, entry, [this, entry] { BuyItem(entry).Forget(); });
        ++position;
    }
}

Task<> ShopDialog::BuyItem(StoreItemData entry)
{
    if (_checkout->IsBuying()) co_return;
    Ref<ConnectingDialog> waiting = co_await _waitingDialogs->Create();
    const Task<PurchaseResult> purchase = _checkout->Buy(entry, {});
    co_await purchase.Ended();
    waiting->CloseAnimated();  // meanwhile the result opens, so that the shop stays dark

    const PurchaseResult result = co_await purchase;
    const bool isBought = result == PurchaseResult::Succeed;
    if (isBought) Report(*entry.ShopItemDef);

    const bool hasGone = result == PurchaseResult::Failed && !_checkout->IsOnOffer(entry);
    if ((isBought || hasGone) && Exists()) ShowStoreItems().Forget();  // what is sold only once leaves the shelf
    if (isBought && entry.ShopItemDef->Type == ShopItemType::ZestlePass) co_return;  // the pass shows its own chest
    PurchaseResultDialog::Show(*_resultDialogs, result, entry.ShopItemDef->GetBankItems()).Forget();
}

void ShopDialog::Report(const ShopItemDefBase& item)
{
    _progression->purchaseData.SetShopItem(item);
    _progression->SendPurchase();
}

void ShopDialog::Fields(FieldList& f) { f("shopPanel", _shelf); }
