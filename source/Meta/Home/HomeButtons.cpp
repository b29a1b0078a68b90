#include "Meta/Home/HomeButtons.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Shop/Storefront/ShopOpener.h"

template <class Factory> static Task<> OpenFromHome(LoadingPanel& loading, Factory& factory)
{
    if (Ref<Component> dialog = co_await OpenBlocked(loading, factory)) co_await WaitUntilGone(*dialog);
}

void HomeButtons::Created()
{
    OnPress(*_btnCoin, [this] {
        return _shop->OpenShop({.Cart = CartType::HomePage, .Path = "MainMenu > OnCoinClicked", .Reason = "Coin"});
    });
    OnPress(*_btnGem, [this] { return OpenFromHome(*_loading, *_gems); });
    OnPress(*_btnStars, [this] { return OpenFromHome(*_loading, *_stars); });
    OnPress(*_btnSettings, [this] { return OpenFromHome(*_loading, *_settings); });
}

void HomeButtons::Fields(FieldList& f)
{
    f("_btnCoin", _btnCoin)("_btnGem", _btnGem)("_btnStars", _btnStars)("_btnSettings", _btnSettings);
}
