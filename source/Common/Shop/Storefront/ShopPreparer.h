#pragma once
#include "Common/Shop/Store/IPurchaseHandler.h"
#include "Engine/Scene/Scene.h"

class Assets;
class Screen;
class ShopShelf;

// Makes the pictures of the shop's cards beside the frames, before the shop is first opened. The catalogue chooses
// most of them, so it fills a hidden shelf with real cards, which then keep their pictures loaded.
class ShopPreparer : public Component
{
public:
    void Started() override { Prepare().Forget(); }
    void Fields(FieldList& f) override;

private:
    Task<> Prepare();
    std::vector<StoreItemData> AllEntries() const;  // also those that are not on offer yet

    Ref<ShopShelf> _shelf;
    Service<const StoreDefs> _catalogues;
    Service<Assets> _assets;
    Service<Screen> _screen;
};
