#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Shop/Store/IPurchaseHandler.h"

class DynamicTexts;
class Scrivo;

// Stands where a store would ask for payment. No money is involved: the player buys, cancels or lets it fail.
class PurchaseSheet : public AnimatedUIAsync<PurchaseSheet>
{
public:
    Task<PurchaseResult> Ask(StoreItemData entry);  // ends with the player's choice, while the sheet closes

    void Fields(FieldList& f) override;

private:
    void CloseWith(PurchaseResult result);

    Ref<Scrivo> _txtProduct, _txtPrice;
    Ref<Button> _btnBuy, _btnFail;
    Service<const DynamicTexts> _texts;
    PurchaseResult _result = PurchaseResult::Failed;  // a store tells a cancelled purchase as a failed one
};
