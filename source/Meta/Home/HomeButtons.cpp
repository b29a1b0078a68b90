#include "Meta/Home/HomeButtons.h"

#include "Common/Menu/DialogFlows.h"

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
    // _btnCoin: OpenShop, as CartType::HomePage, with the path "MainMenu > OnCoinClicked" and the reason "Coin"

    // Opens<GemDialog>(*_btnGem);

    // Opens<SettingsDialog>(*_btnSettings);
}

void HomeButtons::Fields(FieldList& f) { f("_btnCoin", _btnCoin)("_btnGem", _btnGem)("_btnSettings", _btnSettings); }
