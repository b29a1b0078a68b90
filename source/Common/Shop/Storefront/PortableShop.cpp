#include "Common/Shop/Storefront/PortableShop.h"
#include "Common/Shop/Items/ShopShelf.h"
#include "Common/Shop/Items/ShopTexts.h"
#include "Common/Shop/Store/Checkout.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"

Task<> PortableShop::ShowStoreItems()
{
    SetWaitPanel(true);
    const bool isReady = co_await _checkout->WaitForStore();
    if (!Exists()) co_return;
    SetWaitPanel(false);
    if (_shopBoard) _shopBoard->DeleteAllItems();
    if (!isReady) co_return PurchaseResultTask.Publish(PurchaseResult::NotSupported);

    _storeItems = _checkout->GetAvailableItems();
    std::erase_if(_storeItems, [this](const StoreItemData& entry) {
        return std::ranges::find(_itemsId, entry.ShopItemDef->Id) == _itemsId.end();
    });
    for (int position = 0; const StoreItemData& entry : _storeItems) ShowEntry(position++, entry);
}

void PortableShop::ShowEntry(int position, const StoreItemData& entry)
{
    if (_shopBoard) _shopBoard->Add(position, entry, [this, entry] { BuyItem(entry).Forget(); });
    if (_txtPrice) _txtPrice->SetText(entry.Product.PriceText());
    if (_txtItemName) _txtItemName->SetText(ShopTexts::Title(*entry.ShopItemDef, *_texts));
}

void PortableShop::Btn_Buy_Click(int index)
{
    if (index >= 0 && size_t(index) < _storeItems.size()) BuyItem(_storeItems[size_t(index)]).Forget();
}

void PortableShop::BuyTheOnlyItem()
{
    if (!_storeItems.empty()) return Btn_Buy_Click(0);
    PurchaseResultDialog::Show(*_resultDialogs, PurchaseResult::NotSupported).Forget();
    ShowStoreItems().Forget();  // for the next press
}

Task<> PortableShop::BuyItem(StoreItemData entry)
{
    if (_checkout->IsBuying()) co_return;
    const PurchaseResult result = co_await _checkout->Buy(entry, [this](PurchaseResult answer) {
        if (Exists()) PurchaseResultTask.Publish(answer);
    });

    const bool isBought = result == PurchaseResult::Succeed;
    if (isBought && Exists()) ShowStoreItems().Forget();
    if (isBought && entry.ShopItemDef->Type == ShopItemType::ZestlePass) co_return;  // the pass shows its own chest
    PurchaseResultDialog::Show(*_resultDialogs, result, entry.ShopItemDef->GetBankItems()).Forget();
}

void PortableShop::SetWaitPanel(bool isShown)
{
    if (_waitPanel) _waitPanel->SetActive(isShown);
}

void PortableShop::Fields(FieldList& f) { f.FIELDS(_itemsId, _shopBoard, _waitPanel, _txtPrice, _txtItemName); }
