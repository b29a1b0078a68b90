#include "Common/Shop/Store/PurchaseSheet.h"
#include "Common/Shop/Items/ShopTexts.h"
#include "Common/Text/Scrivo.h"

Task<PurchaseResult> PurchaseSheet::Ask(StoreItemData entry)
{
    _txtProduct->SetText(ShopTexts::Title(*entry.ShopItemDef, *_texts));
    _txtPrice->SetText(entry.Product.PriceText());
    _btnBuy->AddListener([this] { CloseWith(PurchaseResult::Succeed); }, Life());
    _btnFail->AddListener([this] { CloseWith(PurchaseResult::Failed); }, Life());

    co_await WaitUntilCloseClicked();
    co_return _result;
}

void PurchaseSheet::CloseWith(PurchaseResult result)
{
    _result = result;
    CloseAnimated();
}

void PurchaseSheet::Fields(FieldList& f) { f.FIELDS(_txtProduct, _txtPrice, _btnBuy, _btnFail); }
