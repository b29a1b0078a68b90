#include "Meta/Home/HomeButtons.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Shop/Storefront/ShopOpener.h"
#include "Meta/Account/Settings/SettingsPage.h"
#include "Meta/Areas/LowStarDialog.h"
#include "Meta/Merge/Gems/GemDialog.h"

template <class Factory> static Task<> OpenFromHome(LoadingPanel& loading, Factory& factory)
{
    if (Ref<Component> dialog = co_await OpenBlocked(loading, factory)) co_await WaitUntilGone(*dialog);
}

template <class Dialog> void HomeButtons::Opens(Button& button)
{
    auto& loading = Owner().In().Get<LoadingPanel>();
    auto& factory = Owner().In().Get<typename Dialog::Factory>();
    OnPress(button, [&loading, &factory] { return OpenFromHome(loading, factory); });
}

void HomeButtons::Created()
{
    OnPress(*_btnCoin, [this] {
        return _shop->OpenShop({.Cart = CartType::HomePage, .Path = "MainMenu > OnCoinClicked", .Reason = "Coin"});
    });
    Opens<GemDialog>(*_btnGem);
    Opens<LowStarDialog>(*_btnStars);
    Opens<SettingsPage>(*_btnSettings);
}

void HomeButtons::Fields(FieldList& f)
{
    f("_btnCoin", _btnCoin)("_btnGem", _btnGem)("_btnStars", _btnStars)("_btnSettings", _btnSettings);
}
