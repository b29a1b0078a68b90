#include "Common/Shop/Store/StandInPurchaseHandler.h"
#include "Common/Progress/ZestlePassLogic.h"
#include "Common/Shop/Store/OfferMarks.h"
#include "Common/Shop/Store/StoreSettings.h"
#include "Common/Shop/Store/TravelDealLogic.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/UserWallet.h"

Task<bool> StandInPurchaseHandler::WaitUntilInitialized(CancelToken token)
{
    co_await WaitWhile([&] { return IsSilent && !token.IsCancelled(); }, Life());
    co_return !IsSilent;
}

std::vector<StoreItemData> StandInPurchaseHandler::GetAvailableItems()
{
    std::vector<StoreItemData> entries;
    if (IsSilent) return entries;

    auto offer = [&]<class Def>(const Def& def, bool outOfStore) {
        if (def.Sku.empty() || def.Price <= 0) return;  // no store would sell it
        const UniProduct product{def.Sku, float(def.Price) / 100, _settings->CurrencyCode};
        entries.push_back({std::make_shared<const Def>(def), product, outOfStore});
    };
    const StoreDef& catalogue = _catalogues->GetDef();
    for (size_t position = 0; position < catalogue.Bundles.size(); ++position)
        if (IsBundleOffered(position)) offer(catalogue.Bundles[position], false);
    for (const auto& pack : catalogue.Items) offer(pack, false);
    for (const auto& bundle : catalogue.OutOfStoreBundles) offer(bundle, true);
    return entries;
}

// The first four places of a catalogue's bundles are reserved.
bool StandInPurchaseHandler::IsBundleOffered(size_t position) const
{
    switch (position)
    {
    case 0: return _pass->CanBuyZestlePass();
    case 1: return _travelDeal->IsTravelDealActive();
    case 2: return (*_wallet)[OfferMark::SpecialBundle] < 1;
    case 3: return (*_wallet)[OfferMark::SpecialBundle] > 0;
    default: return true;
    }
}

Task<PurchaseResult> StandInPurchaseHandler::Purchase(std::string productId)
{
    if (IsSilent) co_return PurchaseResult::NotSupported;
    const std::vector<StoreItemData> entries = GetAvailableItems();
    const auto entry = std::ranges::find_if(entries, [&](const auto& one) { return one.Product.Id == productId; });
    if (entry == entries.end()) co_return PurchaseResult::Failed;

    Ref<PurchaseSheet> sheet = co_await _sheets->Create();
    co_return co_await sheet->Ask(*entry);
}
