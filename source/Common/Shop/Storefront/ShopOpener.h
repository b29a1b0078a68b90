#pragma once
#include "Common/Shop/Storefront/ShopDialog.h"
#include "Engine/Services/Service.h"

class Toast;

// Why a player comes to the shop.
struct ShopVisit
{
    CartType Cart = CartType::HomePage;
    std::string Path = {}, Reason = {};  // for the report of a purchase; without a path those set before stay
    std::string ToastKey = {};           // what the player is told on the way, if anything
};

// The way into the shop from any screen. A service.
class ShopOpener : public Object
{
public:
    Task<> OpenShop(ShopVisit visit);  // ends when the shop stands; there is never a second one

private:
    Service<ShopDialog::Factory> _shops;
    Service<ProgressionDataManager> _progression;
    Service<Toast> _toast;
    Service<const DynamicTexts> _texts;
    Ref<ShopDialog> _open;
};
