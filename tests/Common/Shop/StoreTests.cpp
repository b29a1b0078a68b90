#include "Common/Shop/Items/BundleParts.h"
#include "Common/Shop/Items/ShopItem.h"
#include "Common/Shop/ShopWorld.h"
#include "Common/Shop/Store/Checkout.h"
#include "Common/Shop/Store/PurchaseSheet.h"
#include "Common/Shop/Store/StoreIntents.h"
#include "Common/Shop/Store/StoreSettings.h"
#include "Common/Shop/Store/TravelDealLogic.h"
#include "Common/Shop/Storefront/CheeseSaleDialog.h"
#include "Common/Shop/Storefront/PortableShop.h"
#include "Common/Shop/Storefront/ShopOpener.h"
#include "Engine/Web/Device.h"
#include "Framework/Utility/StaticVariables.h"

struct StoreTests : ShopWorld
{
    void LeaveSecondsOfThePeriod(int64_t left)
    {
        PassTime(std::chrono::seconds(Get<TravelDealLogic>().GetSalesEndTime() - left - Now()));
    }

    std::string Offered()
    {
        std::string ids;
        for (const StoreItemData& entry : Get<Checkout>().GetAvailableItems())
            if (entry.ShopItemDef->Type != ShopItemType::CoinPack && !entry.OutOfStore)
                ids += entry.ShopItemDef->Id + " ";
        return ids;
    }

    SceneObject& Offers(const std::string& ids)
    {
        SceneObject& offers = Make(R"({
            "children": [{"name": "Shelf", "components": [{"type": "Rectangle"},
                {"type": "ShopShelf", "_shopItemDic": {"CoinPack": "shop/cards/coins", "Bundle": "shop/cards/bundle"}}]}],
            "components": [{"type": "Rectangle"}, {"type": "PortableShop", "_shopBoard": "Shelf", "_itemsId": [)" +
                                   ids + "]}]}");
        Step(2);
        return offers;
    }

    void Confirm() { Click(Find<PurchaseSheet>()->Owner(), "Sheet/Confirm"); }
};

TEST_F(StoreTests, TheFirstFourBundlesAreOfferedByTheirRules)
{
    struct Case
    {
        int Level, SecondsLeft, TravelDeal, SpecialBundle;
        const char* Offered;
    };
    for (const Case& c : {Case{55, 259'201, 0, 0, "Pass Welcome Feast "},
             {55, 259'200, 0, 0, "Pass Travel Welcome Feast "}, {54, 1000, 0, 1, "Pass Picnic Feast "},
             {55, 100, 1, 0, "Pass Welcome Feast "}, {33, 10, 0, 0, "Welcome Feast "}})
    {
        LeaveSecondsOfThePeriod(c.SecondsLeft);
        Wallet().Set("Level", c.Level);
        Wallet().Set("TravelDeal", c.TravelDeal);
        Wallet().Set("SpecialBundle", c.SpecialBundle);
        EXPECT_EQ(Offered(), c.Offered) << c.Level << " " << c.SecondsLeft;
    }
}

TEST_F(StoreTests, TwoPressesBuyOnceAndTheGoodsOutliveTheShop)
{
    Wait(Get<ShopOpener>().OpenShop({}));
    ASSERT_TRUE(StepUntil([&] { return Find<ShopItem>() != nullptr; }));
    Click(Find<ShopItem>()->Owner(), "Card/Buy");
    Click(Find<ShopItem>()->Owner(), "Card/Buy");
    Find<ShopDialog>()->Owner().DestroyNow();
    Step(30);
    EXPECT_TRUE(exists(Data / "reserved-room")) << "the goods can be saved even when the disk fills up now";
    Confirm();

    EXPECT_EQ(TakeWalletCalls(),
        Changes{"source Coin 3000 Rocket 1 Bomb 1 Disco 1 ExplodeCellPowerUp 1 ColumnPowerUp 1 RowPowerUp 1 "
                "ShufflePowerUp 1 InfiniteHeart 60 SpecialBundle 1; reason=purchase; item=welcome"});
    EXPECT_FALSE(exists(Data / "reserved-room"));
    EXPECT_FALSE(Find<PurchaseSheet>());
    EXPECT_FALSE(Find<ConnectingDialog>());
    EXPECT_EQ(Errors(), "");
}

TEST_F(StoreTests, AHostThatFailsCannotPreventTheGrant)
{
    auto& offers = Offers(R"("Coins1")").Get<PortableShop>();
    const int coins = Wallet()["Coin"];
    offers.PurchaseResultTask.Subscribe({}, [&](PurchaseResult) {
        EXPECT_EQ(Wallet()["Coin"], coins);
        throw std::runtime_error("the host has failed");
    });
    offers.Btn_Buy_Click(1);
    EXPECT_FALSE(Find<PurchaseSheet>());
    offers.Btn_Buy_Click(0);
    Step(30);
    Confirm();
    EXPECT_EQ(TakeWalletCalls(), Changes{"source Coin 1000; reason=purchase; item=coins1"});
}

TEST_F(StoreTests, AFaultyCatalogueShowsTheRest)
{
    StoreDef& catalogue = Get<StoreDefs>().GetDef();
    catalogue.Items[0].Price = 0;
    catalogue.Items[1].Icon = "Unheard";
    ShopBundleItemDef& bundle = catalogue.Bundles.back();
    bundle.Id = bundle.Name = "Unheard";
    bundle.Background = "Badge";
    bundle.BundleParts.resize(7, {{{"Coin", 1}}});

    const SceneObject& shelf = *Offers(R"("Coins1", "Coins2", "Unheard")").Child("Shelf");
    ASSERT_EQ(shelf.Children().size(), 2u);
    EXPECT_EQ(TextOf(*shelf.Children()[0], "Card/Name"), "Special offer");
    EXPECT_EQ(shelf.AllInChildren<BundlePart>().size(), 4u);
    EXPECT_EQ(TextOf(*shelf.Children()[1], "Card/Amount"), "5 000");
    EXPECT_EQ(Errors(), "");
}

TEST_F(StoreTests, TheSaleEndsWithItsPeriod)
{
    Wallet().Set("Level", 55);
    LeaveSecondsOfThePeriod(100);
    BindTemplateAsync<CheeseSaleDialog>(*Menu, "shop/sale", *Dialogs);
    SceneObject& widget = Copy("shop/sale-widget");
    Step(2);
    Click(widget, "");
    ASSERT_TRUE(StepUntil([&] { return widget.IsActive() && Find<CheeseSaleDialog>(); }));
    Step(30);

    PassTime(std::chrono::seconds(101));
    EXPECT_TRUE(StepUntil([&] { return !widget.IsActive() && !Find<CheeseSaleDialog>(); }));
}

struct RecordingStorePlatform : Object, IStorePlatform
{
    bool HasStoreApp = false;
    std::string Opened;

    void OpenUrl(const std::string& address) override { Opened = address; }
    bool IsAppInstalled(const std::string&) const override { return HasStoreApp; }
    void StartIntent(const AppIntent& to) override { Opened = to.Action + " " + to.Link + " " + to.Package; }
    Task<bool> ShowInAppReview() override { co_return HasStoreApp; }
};

TEST_F(StoreTests, StorePagesOpenInTheStoresAppOrElseOnTheWeb)
{
    auto& platform = Menu->Add<RecordingStorePlatform, IStorePlatform>();
    struct Case
    {
        IStoreIntent& Store;
        void (IStoreIntent::*Open)();
        const char *WithApp, *Without;
    };
    for (const Case& c : {Case{Menu->Add<GooglePlayIntent>(), &IStoreIntent::OpenCommentsPage, "",
                              "https://play.store.invalid/store/apps/details?id=game.matchthree"},
             {Menu->Add<BazaarIntent>(), &IStoreIntent::OpenCommentsPage,
                 "ACTION_EDIT bazaar://details?id=game.matchthree com.farsitel.bazaar",
                 "https://bazaar.store.invalid/app/game.matchthree"},
             {Menu->Add<MyketIntent>(), &IStoreIntent::OpenDeveloperPage,
                 "ACTION_VIEW myket://developer/game.matchthree ir.mservices.market",
                 "https://myket.store.invalid/developer/match-three-team"}})
        for (const bool hasApp : {true, false})
        {
            platform.HasStoreApp = hasApp;
            platform.Opened.clear();
            (c.Store.*c.Open)();
            EXPECT_EQ(platform.Opened, hasApp ? c.WithApp : c.Without);
        }
}
