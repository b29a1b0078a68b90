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

    void Init(Checkout& checkout, const StoreDefs& storeDefs, IStorageSync& storageSync, NetworkCaller& networkCaller,
        ProgressionDataManager& progression, ConnectingDialog::Factory& waitingDialogs,
        PurchaseResultDialog::Factory& resultDialogs);
    void Started() override { Open().Forget(); }
    void Fields(FieldList& f) override;

private:
    Task<> Open();
    Task<> ShowStoreItems();
    Task<> ShowWhatIsLeft();
    Task<> BuyItem(StoreItemData entry);
    void Report(const ShopItemDefBase& item);

    Ref<ShopShelf> _shelf;
    CartType _cartType = CartType::OutOfMove;
    StoreDef* _storeDef = nullptr;
    Checkout* _checkout = nullptr;
    IStorageSync* _storageSync = nullptr;
    NetworkCaller* _networkCaller = nullptr;
    ProgressionDataManager* _progression = nullptr;
    ConnectingDialog::Factory* _waitingDialogs = nullptr;
    PurchaseResultDialog::Factory* _resultDialogs = nullptr;
};
