#include "Meta/Home/HomeButtons.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Shop/Storefront/ShopOpener.h"

template <class Factory> static Task<> OpenFromHome(LoadingPanel& loading, Factory& factory)
{
    if (Ref<Component> dialog = co_await OpenBlocked(loading, factory)) co_await WaitUntilGone(*dialog);
}

void HomeButtons::Init(ShopOpener& shop, LoadingPanel& loading, GemDialog::Factory& gems, LowStarDialog::Factory& stars,
    SettingsPage::Factory& settings)
{
    OnPress(*_btnCoin, [&shop] {
        return shop.OpenShop({.Cart = CartType::HomePage, .Path = "MainMenu > OnCoinClicked", .Reason = "Coin"});
    });
    OnPress(*_btnGem, [&] { return OpenFromHome(loading, gems); });
    OnPress(*_btnStars, [&] { return OpenFromHome(loading, stars); });
    OnPress(*_btnSettings, [&] { return OpenFromHome(loading, settings); });
}

void HomeButtons::Fields(FieldList& f)
{
    f("_btnCoin", _btnCoin)("_btnGem", _btnGem)("_btnStars", _btnStars)("_btnSettings", _btnSettings);
}
