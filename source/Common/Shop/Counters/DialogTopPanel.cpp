#include "Common/Shop/Counters/DialogTopPanel.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Shop/Storefront/ShopOpener.h"

void DialogTopPanel::Created()
{
    if (!_btnStore) return;
    OnPress(*_btnStore,
        [this] { return _shop->OpenShop({.Cart = CartType::DialogTopPanel, .Path = "DialogTopPanel > BtnStore"}); });
}

void DialogTopPanel::Fields(FieldList& f) { f.FIELDS(_btnStore); }
