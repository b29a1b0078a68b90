#pragma once
#include "Common/Network/ConnectingDialog.h"
#include "Common/Shop/Storefront/PurchaseResultDialog.h"

class Checkout;
class IStorageSync;
class NetworkCaller;
class ProgressionDataManager;
class ShopShelf;

// From where the shop was opened.
enum class CartType : uint8_t { OutOfMove, BuyBooster, NoMoreLive, HomePage, BuyHeart, DialogTopPanel };

// The catalogue of what is sold for money. ShopOpener opens it.
class ShopDialog : public AnimatedUIAsync<ShopDialog>
{
public:
    void SetCartType(CartType cartType) { _cartType = cartType; }

    void Started() override { Open().Forget(); }
    void Fields(FieldList& f) override;

private:
    Task<> Open();
    Task<> ShowStoreItems();
    Task<> BuyItem(StoreItemData entry);
    void Report(const ShopItemDefBase& item);

    Ref<ShopShelf> _shelf;
    Service<Checkout> _checkout;
    Service<IStorageSync> _storageSync;
    Service<NetworkCaller> _networkCaller;
    Service<ProgressionDataManager> _progression;
    Service<ConnectingDialog::Factory> _waitingDialogs;
    Service<PurchaseResultDialog::Factory> _resultDialogs;
    Service<const StoreDefs> _storeDefs;
    CartType _cartType = CartType::OutOfMove;
};
