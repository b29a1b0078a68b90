#include "Common/Shop/Storefront/ShopPreparer.h"
#include "Common/Look/Theme.h"
#include "Common/Shop/Items/ShopShelf.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Tasks/Waits.h"

Task<> ShopPreparer::Prepare()
{
    constexpr double UntilPagesAreMade = 1;  // seconds
    co_await Delay(UntilPagesAreMade, Life());
    if (!_screen->IsDrawn()) co_return;

    for (const StoreItemData& entry : AllEntries())
    {
        co_await CheapFrame(Life());
        constexpr float AlreadyInPixels = 1;
        if (const SceneObject* card = _shelf->Add(0, entry, {}))
            ExpectThemed(*_screen, *_assets, *card, AlreadyInPixels);
    }
}

std::vector<StoreItemData> ShopPreparer::AllEntries() const
{
    const StoreDef& catalogue = _catalogues->GetDef();
    std::vector<StoreItemData> entries;
    for (const auto& bundle : catalogue.Bundles) entries.push_back({std::make_shared<ShopBundleItemDef>(bundle), {}});
    for (const auto& pack : catalogue.Items) entries.push_back({std::make_shared<ShopItemDef>(pack), {}});
    return entries;
}

void ShopPreparer::Fields(FieldList& f) { f.FIELDS(_shelf); }
