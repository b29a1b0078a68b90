#pragma once
#include "Common/Shop/Store/PurchaseSheet.h"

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

    StandInPurchaseHandler(const StoreDefs& catalogues, const StoreSettings& settings, const UserWallet& wallet,
        const ZestlePassLogic& pass, const TravelDealLogic& travelDeal, PurchaseSheet::Factory& sheets);

    Task<bool> WaitUntilInitialized(CancelToken token) override;
    std::vector<StoreItemData> GetAvailableItems() override;
    Task<PurchaseResult> Purchase(std::string productId) override;

private:
    bool IsBundleOffered(size_t position) const;

    const StoreDefs& _catalogues;
    const StoreSettings& _settings;
    const UserWallet& _wallet;
    const ZestlePassLogic& _pass;
    const TravelDealLogic& _travelDeal;
    PurchaseSheet::Factory& _sheets;
};
