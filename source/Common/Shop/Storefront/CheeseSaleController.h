#pragma once
#include "Common/Menu/Latest.h"
#include "Common/Shop/Storefront/CheeseSaleDialog.h"

class Checkout;
class FeatureLock;
class ZestlePassDef;
struct DoneWalletUpdate;
struct MenuOpened;

// The travel deal's widget on the home page: there while the deal is on, and locked for those not yet at its level.
class CheeseSaleController : public Component
{
public:
    void Created() override;
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> SetPanelVisibility();
    Task<> ShowTimer();
    Task<> Btn_ShowDialog_Clicked();

    Ref<Button> _btnShowDialog;
    Ref<FeatureLock> _lock;
    Ref<Countdown> _timer;
    Service<const TravelDealLogic> _travelDeal;
    Service<Checkout> _checkout;
    Service<const ZestlePassDef> _passDef;
    Service<CheeseSaleDialog::Factory> _dialogs;
    Service<Topic<DoneWalletUpdate>> _walletUpdates;
    Service<Topic<MenuOpened>> _menuOpened;
    Latest _check;
};
