#pragma once
#include "Common/Shop/Store/PurchaseSheet.h"
#include "Engine/Services/Service.h"

class TravelDealLogic;
class UserWallet;
class ZestlePassLogic;
struct StoreSettings;

// Stands in for every store: it sells whatever has a price in the catalogue, on the purchase sheet, and talks to
// nobody.
class StandInPurchaseHandler : public Object, public IPurchaseHandler
{
public:
    bool IsSilent = false;  // a store that does not answer

    Task<bool> WaitUntilInitialized(CancelToken token) override;
    std::vector<StoreItemData> GetAvailableItems() override;
    Task<PurchaseResult> Purchase(std::string productId) override;

private:
    bool IsBundleOffered(size_t position) const;

    Service<const StoreDefs> _catalogues;
    Service<const StoreSettings> _settings;
    Service<const UserWallet> _wallet;
    Service<const ZestlePassLogic> _pass;
    Service<const TravelDealLogic> _travelDeal;
    Service<PurchaseSheet::Factory> _sheets;
};
