#pragma once
#include "Common/Shop/Store/IPurchaseHandler.h"
#include "Engine/Base/Object.h"
#include "Engine/Services/Service.h"

#include <functional>

class DynamicTexts;
class Files;
class IBankApi;
class SeasonSettlement;
class Toast;
class ZestlePassLogic;

// Buys in the store and grants what was bought. It lives as long as the program, so that what the store has confirmed
// reaches the wallet whatever becomes of the dialog that asked.
class Checkout : public Object
{
public:
    using Listener = std::function<void(PurchaseResult)>;

    Task<bool> WaitForStore();  // false when it stays silent for seven seconds
    std::vector<StoreItemData> GetAvailableItems() { return _store->GetAvailableItems(); }
    bool IsOnOffer(const StoreItemData& entry);  // it may have ended since it was listed

    // The listener hears the store's answer just before the grant, and cannot prevent it.
    Task<PurchaseResult> Buy(StoreItemData entry, Listener listener);
    bool IsBuying() const { return _isBuying; }  // ask before Buy: there is one purchase at a time

private:
    Task<PurchaseResult> AskStore(std::string productId);
    bool ReserveRoomOnDisk();
    void FreeRoomOnDisk();
    void DonePurchase(const ShopItemDefBase& item);

    Service<IPurchaseHandler> _store;
    Service<IBankApi> _bankApi;
    Service<ZestlePassLogic> _zestlePassLogic;
    Service<SeasonSettlement> _settlement;
    Service<Files> _files;
    Service<Toast> _toast;
    Service<const DynamicTexts> _texts;
    bool _isBuying = false;
};
