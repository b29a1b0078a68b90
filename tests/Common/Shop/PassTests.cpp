#include "Common/Network/ConnectFailDialog.h"
#include "Common/Progress/SeasonSettlement.h"
#include "Common/Progress/ZestlePassLogic.h"
#include "Common/Shop/ShopWorld.h"
#include "Common/Shop/Store/Checkout.h"
#include "Common/Shop/Store/PurchaseSheet.h"
#include "Meta/Pass/ZestlePassPrize.h"

// It begins at noon on 1 May 2024, the hour 476268, with a player who has entered that season.
struct PassTests : ShopWorld
{
    static constexpr auto May = std::chrono::days(31);

    ZestlePassLogic& Pass() { return Get<ZestlePassLogic>(); }
    SeasonSettlement& Settlement() { return Get<SeasonSettlement>(); }

    void SetUp() override
    {
        ShopWorld::SetUp();
        Grant({"Level", 40});
        Settlement().Settle();
        ASSERT_EQ(TakeWalletCalls(), Changes{"source ZestlePassTs 476268; reason=enter_zestle_pass"});
    }

    void BuyThePass()
    {
        const auto purchase = Get<Checkout>().Buy(Get<Checkout>().GetAvailableItems().front(), {});
        Step(30);
        Click(Find<PurchaseSheet>()->Owner(), "Sheet/Confirm");
        ASSERT_TRUE(StepUntil([&] { return Find<ZestlePassChestDialog>() != nullptr; }));
        ASSERT_TRUE(StepUntil([&] {
            auto* chest = Find<ZestlePassChestDialog>();
            if (chest) chest->Owner().FindInChildren<Button>()->Click();
            return !chest;
        }));
    }

    // The next start finds only what is on the disk now.
    void KillAndStart()
    {
        const auto left = Folder.Path() / "killed";
        const UtcTime now = Get<Clock>().Utc();
        std::filesystem::remove_all(left);
        std::filesystem::copy(Data, left, std::filesystem::copy_options::recursive);
        Menu.reset();
        Start(left);
        Get<Clock>().Set(now);
    }
};

TEST_F(PassTests, ASeasonMakesTheseWalletCalls)
{
    BuyThePass();
    EXPECT_EQ(TakeWalletCalls(),
        (Changes{"source ZestlePassBuyTs 476268; reason=buy_zestle_pass", "source; reason=purchase; item=pass",
            "source InfiniteZestlePass -44430 InfiniteHeart 1", "source InfiniteHeart 0"}));

    Grant({"Key", 75});
    auto& prize = *Copy("pass/step").FindInChildren<ZestlePassPrize>();
    Copy("rewards/gift-panel");
    prize.Show(2, true);
    Click(prize.Owner(), "Claim");
    Click(prize.Owner(), "Claim");
    EXPECT_EQ(TakeWalletCalls(), Changes{"source Rocket 1; reason=claim_zestle_pass"});

    for (int step = 0; step < 16; ++step) Get<ZestlePassData>().SetZestlePrizeClaimed(step);
    for (int step = 3; step < 16; ++step) Get<ZestlePassData>().SetNormalPrizeClaimed(step);
    PassTime(May - std::chrono::hours(6));  // before 08:30 the wallet still allows the pass's extra hearts
    Settlement().Settle();
    Settlement().Settle();
    EXPECT_EQ(TakeWalletCalls(),
        (Changes{"source Coin 200; reason=bonus_zestle_pass_prizes",
            "source Coin 100; reason=unclaimed_zestle_pass_prizes", "source ZestlePassTs 738; reason=enter_zestle_pass",
            "sink Key 75 Heart 3; reason=reset_zestle_pass", "source InfiniteZestlePass 0; reason=reset_zestle_pass"}));
    EXPECT_EQ(Errors(), "");
}

TEST_F(PassTests, ASeasonThatWasEnteredBeforeTheClockWasSetBackDoesNotHoldUpTheNextOnes)
{
    PassTime(24 * May);
    Settlement().Settle();
    PassTime(-24 * May);
    Settlement().Settle();
    EXPECT_EQ(Wallet()["ZestlePassTs"], 476268);

    Grant({"Key", 2});
    PassTime(May);
    Settlement().Settle();
    EXPECT_EQ(Wallet()["Key"], 0);
}

TEST_F(PassTests, ASeasonIsPaidOnceWheneverTheProgramIsKilled)
{
    for (const int frames : {0, 1, 2, 300})
    {
        if (frames > 0) SetUp();
        Grant({"Key", 2});
        const int coins = Wallet()["Coin"];
        PassTime(May);
        Settlement().Settle();
        Step(frames);
        KillAndStart();

        Settlement().Settle();
        Step(300);
        EXPECT_EQ(Wallet()["Coin"], coins + 100) << frames;
        EXPECT_EQ(Wallet()["Key"], 0) << frames;
    }
}

TEST_F(PassTests, APassBoughtBeforeTheLastSeasonWasSettledTakesNothingFromEither)
{
    BuyThePass();
    Grant({"Key", 75});
    PassTime(May);
    BuyThePass();
    Settlement().Settle();

    EXPECT_EQ(Settlement().TakePayout().Bonus, (std::vector<BankItem>{{"Coin", 200}}));
    EXPECT_TRUE(Wallet().IsCurrencyInfinite("ZestlePass", Now()));
    EXPECT_FALSE(Pass().AwaitsActivation());
    EXPECT_EQ(Wallet()["Key"], 0);
}

TEST_F(PassTests, AConnectionLostDuringTheActivationOffersARetry)
{
    Get<Server::InProcessServer>().FailNext("users_change_profile", Server::InProcessServer::Failure::ServerError);
    const auto purchase = Get<Checkout>().Buy(Get<Checkout>().GetAvailableItems().front(), {});
    Step(30);
    Click(Find<PurchaseSheet>()->Owner(), "Sheet/Confirm");
    ASSERT_TRUE(StepUntil([&] { return Find<ConnectFailDialog>() != nullptr; }));
    Step(30);
    Click(Find<ConnectFailDialog>()->Owner(), "Window/Content/ForceRetryCancel/Retry");
    EXPECT_TRUE(StepUntil([&] { return Find<ZestlePassChestDialog>() != nullptr; }));
    EXPECT_EQ(Errors(), "");
}
