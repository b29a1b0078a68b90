#include "Common/Network/NetworkCaller.h"
#include "Common/Shop/Coins/BoosterItem.h"
#include "Common/Shop/Coins/CoinPurchases.h"
#include "Common/Shop/Coins/NoMoreLivesDialog.h"
#include "Common/Shop/ShopWorld.h"
#include "Common/Tutorial/TutorialHighlight.h"
#include "Framework/Bank/BankApi.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Inventory/IInventoryApi.h"
#include "Framework/Inventory/UserInventory.h"

using namespace std::chrono_literals;

struct CoinTests : ShopWorld
{
    CoinPurchases& Purchases() { return Get<CoinPurchases>(); }
};

TEST_F(CoinTests, APriceIsWholeAndAboveZeroOrThereIsNone)
{
    struct Case
    {
        int ItemValue, CoinValue;
        std::optional<int> Cost;
    };
    auto& currencies = Get<BankDef>().Currencies;
    for (const Case& c : {Case{100, 1, 300}, {250, 100, 7}, {100, 0, {}}, {0, 1, {}}, {-5, 1, {}}, {INT32_MAX, 1, {}}})
    {
        currencies.at("Bomb").BaseValue = c.ItemValue;
        currencies.at("Coin").BaseValue = c.CoinValue;
        EXPECT_EQ(Purchases().GetCost("Bomb"), c.Cost) << c.ItemValue << " " << c.CoinValue;
    }
    EXPECT_FALSE(Purchases().GetCost("Unheard"));
    Wallet().Set("Heart", 7);
    EXPECT_FALSE(Purchases().GetRefillPrice());
}

// A frame is saved whole, so no kill can come between coins and goods that change in the same one.
TEST_F(CoinTests, TwoPressesBuyThreeUnitsInTheFrameOfTheirPayment)
{
    Wait(Get<BuyBoosterDialog::Factory>().Create({"Rocket"}));
    Step(30);
    const int coins = Wallet()["Coin"], rockets = Wallet()["Rocket"];
    Click(Find<BuyBoosterDialog>()->Owner(), "Window/Content/Buy");
    Click(Find<BuyBoosterDialog>()->Owner(), "Window/Content/Buy");
    ASSERT_TRUE(StepUntil([&] { return Wallet()["Coin"] != coins; }));
    EXPECT_EQ(Wallet()["Rocket"], rockets + 3);
    EXPECT_EQ(TakeWalletCalls(), (Changes{"sink Coin 450; reason=buy booster/powerUp; item=Rocket",
                                     "source Rocket 3; reason=buy booster/powerUp; item=Rocket"}));
}

TEST_F(CoinTests, CoinsComeBackWhenTheServerRefusesTheUnits)
{
    Menu->Provide<IBankApi>(Get<BankApi>());
    auto& online = Menu->Add<CoinPurchases>();
    Get<Server::InProcessServer>().FailNext("generic_source", Server::InProcessServer::Failure::Fault);
    const Task<bool> purchase = online.BuyUnits("Rocket");
    ASSERT_TRUE(StepUntil([&] { return Find<FaultDialog>() != nullptr; }));
    Find<FaultDialog>()->CloseAnimated();
    Wait(purchase);
    EXPECT_EQ(TakeWalletCalls().back(), "source Coin 450; reason=buy booster/powerUp; item=Rocket");
}

TEST_F(CoinTests, ARefillBuysTheMissingHeartsOnce)
{
    Wait(Get<IBankApi>().Sink(BankItem{"Heart", 2}));
    TakeWalletCalls();
    Wait(Get<NoMoreLivesDialog::Factory>().Create());
    Step(30);
    const SceneObject& dialog = Find<NoMoreLivesDialog>()->Owner();
    EXPECT_EQ(TextOf(dialog, "Window/Content/Refill/Face/Price"), "200");
    Click(dialog, "Window/Content/Refill");
    Click(dialog, "Window/Content/Refill");
    EXPECT_EQ(TakeWalletCalls(), (Changes{"sink Coin 200; reason=BuyHeart", "source Heart 2; reason=BuyHeart"}));
}

struct RecordingInventoryApi : Object, IInventoryApi
{
    std::string Claimed;
    Task<Response> ClaimItem(std::string itemId) override
    {
        Claimed += itemId;
        co_return Response::Success();
    }
};

TEST_F(CoinTests, FreeLivesAreTheLastFiveGifts)
{
    for (const char* id : {"0", "1", "2", "3", "4", "5", "6"}) Get<UserInventory>().Items[id].Id = id;
    auto& api = Menu->Add<RecordingInventoryApi, IInventoryApi>();
    const SceneObject& dialog = Copy("shop/no-more-lives");
    Step(30);
    EXPECT_EQ(TextOf(dialog, "Window/Content/FreeLives/Face/Badge/Label"), "5");
    Click(dialog, "Window/Content/FreeLives");
    EXPECT_EQ(api.Claimed, "65432");
}

TEST_F(CoinTests, AnUnlimitedBoosterIsChosenUntilItsTimeIsUp)
{
    Grant({"Level", 5});
    Grant({"Rocket", 1});
    Grant({"InfiniteRocket", 90});
    const SceneObject& slot = *Copy("shop/boosters").Child("Rocket");
    EXPECT_TRUE(slot.Child("Lock")->IsActive());
    EXPECT_FALSE(slot.Get<BoosterItem>().Selected());

    Grant({"Level", 1});
    EXPECT_TRUE(slot.Get<BoosterItem>().Selected());
    EXPECT_TRUE(TextOf(slot, "Infinite/Time/Label").starts_with("1:"));
    PassTime(90min);
    Step(2);
    EXPECT_TRUE(slot.Child("Active")->IsActive());
    EXPECT_FALSE(slot.Get<BoosterItem>().Selected());
}

TEST_F(CoinTests, TheBoosterLessonComesOnceAndEndsWithAChoice)
{
    auto showsLesson = [&] {
        const SceneObject& slots = Copy("shop/boosters-with-lesson");
        Step(60);
        const bool isShown = slots.Child("Lesson")->IsActive() && Find<TutorialHighlight>();
        Click(slots, "Bomb/Active");
        Step(30);
        EXPECT_FALSE(
            slots.Child("Lesson")->IsActive() || Find<TutorialHighlight>() || Get<LoadingPanel>().IsRCBlocked());
        return isShown;
    };
    Wallet().Set("Level", 7);
    EXPECT_FALSE(showsLesson());
    Wallet().Set("Level", 6);
    EXPECT_TRUE(showsLesson());
    EXPECT_FALSE(showsLesson());
}

TEST_F(CoinTests, TheHeartTimerShowsWhatComesNext)
{
    struct Case
    {
        int Hearts, UnlimitedSeconds;
        const char *Count, *Time;
    };
    for (const Case& c : {Case{3, 0, "3", "2:05"}, {-1, 0, "0", "2:05"}, {7, 0, "5", "Full"}, {5, 2707, "5", "45:07"},
             {5, 9000, "5", "2h 30m"}, {5, 29 * 3600, "5", "1d 5h"}})
    {
        Wallet().Set("Heart", c.Hearts);
        Wallet().SetTimer("Heart", Now() + 125);
        Wallet().RemoveInfiniteCurrency("InfiniteHeart");
        if (c.UnlimitedSeconds) Wallet().SetCurrencyInfinite("Heart", Now(), c.UnlimitedSeconds);
        const SceneObject& counter = Copy("shop/heart-counter");
        Step();
        EXPECT_EQ(TextOf(counter, "Heart_Panel_Icon/Count"), c.Count);
        EXPECT_EQ(TextOf(counter, "Value"), c.Time);
    }
}
