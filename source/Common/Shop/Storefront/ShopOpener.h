#pragma once
#include "Common/Shop/Storefront/ShopDialog.h"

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
    ShopOpener(ShopDialog::Factory& shops, ProgressionDataManager& progression, Toast& toast, const DynamicTexts& texts)
        : _shops(shops), _progression(progression), _toast(toast), _texts(texts)
    {}

    Task<> OpenShop(ShopVisit visit);  // ends when the shop stands; there is never a second one

private:
    ShopDialog::Factory& _shops;
    ProgressionDataManager& _progression;
    Toast& _toast;
    const DynamicTexts& _texts;
    Ref<ShopDialog> _open;
};
