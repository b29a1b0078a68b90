#pragma once
#include "Engine/Tasks/Task.h"
#include "Framework/Store/StoreDef.h"

// A product as the store sells it.
struct UniProduct
{
    std::string Id;  // the Sku of its definition
    float LocalizedPrice = 0;
    std::string IsoCurrencyCode;

    std::string PriceText() const { return Format("{0:0.##} {1}", LocalizedPrice, IsoCurrencyCode); }
};

// One entry of the catalogue that can be bought now.
struct StoreItemData
{
    std::shared_ptr<const ShopItemDefBase> ShopItemDef;  // a copy: the catalogue may be read anew during a purchase
    UniProduct Product;
    bool OutOfStore = false;  // only sales show it
};

enum class PurchaseResult : uint8_t { Succeed, Failed, NotSupported };

// The purchase service of the app store that the build is made for.
class IPurchaseHandler
{
public:
    virtual ~IPurchaseHandler() = default;

    virtual Task<bool> WaitUntilInitialized(CancelToken token) = 0;  // false, not a throw, when the token comes first
    virtual std::vector<StoreItemData> GetAvailableItems() = 0;      // empty until the store is ready
    virtual Task<PurchaseResult> Purchase(std::string productId) = 0;
};
