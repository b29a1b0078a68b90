#include "Meta/Home/HomeButtons.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Shop/Storefront/ShopOpener.h"

void HomeButtons::Created()
{
    OnPress(*_btnCoin, [this] {
        return _shop->OpenShop({.Cart = CartType::HomePage, .Path = "MainMenu > OnCoinClicked", .Reason = "Coin"});
    });
    OnPress(*_btnGem, [this] { return OpenUntilGone(*_gems); });
    OnPress(*_btnStars, [this] { return OpenUntilGone(*_stars); });
    OnPress(*_btnSettings, [this] { return OpenUntilGone(*_settings); });
}

void HomeButtons::Fields(FieldList& f) { f.FIELDS(_btnCoin, _btnGem, _btnStars, _btnSettings); }
