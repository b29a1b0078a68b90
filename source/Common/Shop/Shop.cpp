#include "Common/Shop/Shop.h"
#include "Common/Shop/Coins/BoosterItem.h"
#include "Common/Shop/Coins/BoosterTutorial.h"
#include "Common/Shop/Coins/BoostersSettings.h"
#include "Common/Shop/Coins/BuyBoosterDialog.h"
#include "Common/Shop/Coins/CoinPurchases.h"
#include "Common/Shop/Coins/NoMoreLivesDialog.h"
#include "Common/Shop/Coins/PowerUpsSettings.h"
#include "Common/Shop/Counters/DialogTopPanel.h"
#include "Common/Shop/Counters/HeartTimer.h"
#include "Common/Shop/Items/BundlePartItem.h"
#include "Common/Shop/Items/BundleParts.h"
#include "Common/Shop/Items/ShopBundleItem.h"
#include "Common/Shop/Items/ShopCoinItem.h"
#include "Common/Shop/Items/ShopItemIcons.h"
#include "Common/Shop/Items/ShopShelf.h"
#include "Common/Shop/Store/Checkout.h"
#include "Common/Shop/Store/StandInPurchaseHandler.h"
#include "Common/Shop/Store/StandInStorePlatform.h"
#include "Common/Shop/Store/StoreIntents.h"
#include "Common/Shop/Store/StoreSettings.h"
#include "Common/Shop/Store/TravelDealLogic.h"
#include "Common/Shop/Storefront/CheeseSaleController.h"
#include "Common/Shop/Storefront/CheeseSaleDialog.h"
#include "Common/Shop/Storefront/PortableShop.h"
#include "Common/Shop/Storefront/ShopOpener.h"
#include "Common/Shop/Storefront/ShopPreparer.h"

static void AddShopComponents(ComponentTypes& types)
{
    types.Add<PurchaseSheet>();
    types.Add<PurchaseResultDialog>();
    types.Add<ShopDialog>();
    types.Add<ShopPreparer>();
    types.Add<PortableShop>();
    types.Add<CheeseSaleDialog>();
    types.Add<CheeseSaleController>();

    types.Add<ShopShelf>();
    types.Add<ShopCoinItem>();
    types.Add<ShopBundleItem>();
    types.Add<CoinBundlePart>();
    types.Add<BoosterBundlePart>();
    types.Add<PowerUpBundlePart>();
    types.Add<HeartBundlePart>();
    types.Add<BundlePartItem>();

    types.Add<BoosterItem>();
    types.Add<BoosterTutorial>();
    types.Add<BuyBoosterDialog>();
    types.Add<NoMoreLivesDialog>();
    types.Add<DialogTopPanel>();
    types.Add<HeartTimer>();
}

static void AddStoreIntent(Scope& project)
{
    project.Add<StandInStorePlatform, IStorePlatform>();
    switch (project.Get<CustomBuildData>().StoreName)
    {
    case StoreType::GooglePlay: project.Add<GooglePlayIntent, IStoreIntent>(); break;
    case StoreType::Bazaar: project.Add<BazaarIntent, IStoreIntent>(); break;
    case StoreType::Myket: project.Add<MyketIntent, IStoreIntent>(); break;
    case StoreType::AppStore: project.Add<AppStoreIntent, IStoreIntent>(); break;
    }
}

static void AddShop(Scope& project)
{
    auto& assets = project.Get<Assets>();
    project.Add<StoreSettings>(*assets.Load<StoreSettings>("settings/store"));
    project.Add<BoostersSettings>(*assets.Load<BoostersSettings>("settings/boosters"));
    project.Add<PowerUpsSettings>(*assets.Load<PowerUpsSettings>("settings/power-ups"));
    project.Add<ShopItemIcons>(*assets.Load<ShopItemIcons>("shop/icons"));

    SceneObject& top = project.Get<SceneTree>().Root();
    BindTemplateAsync<PurchaseSheet>(project, "shop/purchase-sheet", top);
    BindTemplateAsync<PurchaseResultDialog>(project, "shop/result", top);
    BindTemplateAsync<ShopDialog>(project, "shop/dialog", top);
    BindTemplateAsync<BuyBoosterDialog>(project, "shop/buy-booster", top);
    BindTemplateAsync<NoMoreLivesDialog>(project, "shop/no-more-lives", top);

    project.Add<TravelDealLogic>();
    project.Add<StandInPurchaseHandler, IPurchaseHandler>();
    project.Add<Checkout>();
    project.Add<ShopOpener>();
    project.Add<CoinPurchases>();
    AddStoreIntent(project);
}

const Feature ShopFeature{
    .AddComponents = AddShopComponents,
    .AddToProject = AddShop,
    .AddToMenu = [](Scope& menu,
                     SceneObject& dialogs) { BindTemplateAsync<CheeseSaleDialog>(menu, "shop/sale", dialogs); },
};
