#pragma once
#include "Common/Shop/Storefront/PurchaseResultDialog.h"

class Checkout;
class ShopShelf;

// A few chosen entries of the catalogue, sold inside another dialog.
class PortableShop : public Component
{
public:
    // The end of every purchase, just before its grant; NotSupported also when the store stays silent.
    Topic<PurchaseResult> PurchaseResultTask;

    Task<> ShowStoreItems();
    void Btn_Buy_Click(int index);  // buys the listed entry of that index, if there is one
    void BuyTheOnlyItem();          // for a host whose button stands also when the store has listed nothing

    void Started() override { ShowStoreItems().Forget(); }
    void Fields(FieldList& f) override;

private:
    void ShowEntry(int position, const StoreItemData& entry);
    Task<> BuyItem(StoreItemData entry);
    void SetWaitPanel(bool isShown);

    std::vector<std::string> _itemsId;
    Ref<ShopShelf> _shopBoard;            // none: the host has buttons of its own
    Ref<SceneObject> _waitPanel;          // optional
    Ref<Scrivo> _txtPrice, _txtItemName;  // optional: of the last entry
    Service<Checkout> _checkout;
    Service<PurchaseResultDialog::Factory> _resultDialogs;
    Service<const DynamicTexts> _texts;
    std::vector<StoreItemData> _storeItems;
};
