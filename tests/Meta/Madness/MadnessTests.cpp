#include "Common/Shop/ShopWorld.h"
#include "Engine/Web/Web.h"
#include "Framework/Events/EventManager.h"
#include "Framework/Events/UserEventList.h"
#include "Meta/Madness/BookOfTreasureLogic.h"
#include "Meta/Madness/MadnessEventLogic.h"
#include "Meta/Madness/PropellerMadnessLogic.h"

// The propellers' levels ask for 5, 10 and 20.
struct MadnessTests : ShopWorld
{
    // Next week's, since the game has joined this week's as it started, on whatever day the test runs.
    void BeginNextWindow(const MadnessEventLogic& event)
    {
        SetTime(std::chrono::seconds(event.ChestEventDef()->StartTs + 60) + std::chrono::weeks(1));
        Step(2);
    }
};

TEST_F(MadnessTests, PrizesComeOnceAndByTheClaimAloneWithoutAWalletCall)
{
    auto& event = Get<PropellerMadnessLogic>();
    BeginNextWindow(event);
    Wait(Get<EventManager>().AddRecord({{"PropellerCol", 17}}));
    TakeWalletCalls();
    const int coins = Wallet()["Coin"], rockets = Wallet()["Rocket"];

    Wait(event.ClaimPrize());
    event.ClaimPrize().Forget();
    EXPECT_EQ(TakeWalletCalls(), Changes{});
    EXPECT_EQ(Wallet()["Coin"], coins + 50);
    EXPECT_EQ(Wallet()["Rocket"], rockets + 1);
    ASSERT_TRUE(event.ChestEvent());
    EXPECT_EQ(event.ChestEvent()->CurrentLevelIndex, 2);
    EXPECT_EQ(event.ChestEvent()->Missions.front().Progress, 2);
}

TEST_F(MadnessTests, TheNextEventIsJoinedAsItBeginsWithoutTheMenu)
{
    const auto& book = Get<BookOfTreasureLogic>();
    BeginNextWindow(book);
    Wait(Get<EventManager>().AddRecord({{"GreenCol", 25}}));
    Step(300);

    ASSERT_TRUE(book.ChestEvent());
    EXPECT_EQ(book.ChestEvent()->Missions.front().Progress, 25);
}

TEST_F(MadnessTests, AnEventIsBackWithItsProgressWhenTheClockHasPassedItsEndAndReturns)
{
    auto& event = Get<PropellerMadnessLogic>();
    BeginNextWindow(event);
    Wait(Get<EventManager>().AddRecord({{"PropellerCol", 3}}));
    const int64_t end = event.ChestEventDef()->EndTs;

    PassTime(std::chrono::days(5));
    Step(300);
    EXPECT_FALSE(event.ChestEvent());
    PassTime(-std::chrono::days(5));
    Step(300);
    EXPECT_EQ(event.ChestEventDef()->EndTs, end);
    ASSERT_TRUE(event.ChestEvent());
    EXPECT_EQ(event.ChestEvent()->Missions.front().Progress, 3);
}

TEST_F(MadnessTests, AnEventJoinedWhileTheClockWasWeeksAheadGivesWay)
{
    auto& event = Get<PropellerMadnessLogic>();
    BeginNextWindow(event);
    Wait(Get<EventManager>().AddRecord({{"PropellerCol", 3}}));

    PassTime(-std::chrono::weeks(4));
    Step(300);
    ASSERT_TRUE(event.ChestEvent());
    EXPECT_EQ(event.ChestEvent()->EndTs, event.ChestEventDef()->EndTs);
    EXPECT_EQ(event.ChestEvent()->Missions.front().Progress, 0);
}

// The whole ladder is reached, and the player comes back to the menu when the same event has begun again.
TEST_F(MadnessTests, PrizesReachedInTimeArePaidOnceAfterTheWindowAndLeaveTheNextOneOpen)
{
    for (const bool restarts : {false, true})
    {
        if (restarts) SetUp();
        BeginNextWindow(Get<PropellerMadnessLogic>());
        Wait(Get<EventManager>().AddRecord({{"PropellerCol", 230}}));
        Step(300);
        const int coins = Wallet()["Coin"];
        const UtcTime nextWeek = Get<Clock>().Utc() + std::chrono::days(7);
        if (restarts)
        {
            Menu.reset();
            Running.reset();
            Launch launch;
            launch.Headless = true;
            launch.Data = Data;
            launch.Now = nextWeek;
            Running = std::make_unique<Game>(launch);
        }
        else Get<Clock>().Set(nextWeek);
        Step(600);

        auto& event = Get<PropellerMadnessLogic>();
        EXPECT_FALSE(event.TakeLatePrizes().empty()) << restarts;
        EXPECT_EQ(Wallet()["Coin"], coins + 450) << restarts;
        ASSERT_TRUE(event.ChestEvent()) << restarts;
        EXPECT_EQ(event.ChestEvent()->Missions.front().Progress, 0) << restarts;
        EXPECT_EQ(Errors(), "");
    }
}

// The window closes without a network, in a build that claims with the server.
TEST_F(MadnessTests, APrizeThatCannotBeClaimedAsTheWindowClosesIsClaimedLater)
{
    Launch launch;
    launch.Headless = launch.IsOnlineBuild = true;
    launch.Data = Data;
    launch.Now = UtcTime(std::chrono::seconds(Get<PropellerMadnessLogic>().ChestEventDef()->StartTs + 60));
    Menu.reset();
    Running.reset();
    Running = std::make_unique<Game>(launch);
    Step(300);
    Wait(Get<EventManager>().AddRecord({{"PropellerCol", 5}}));
    Get<EventManager>().SyncUserEvent();
    Step(300);
    const int coins = Wallet()["Coin"];

    for (const bool isOffline : {true, false})
    {
        Get<Web>().IsUnplugged = isOffline;
        Get<Clock>().Set(Get<Clock>().Utc() + std::chrono::days(7));
        Step(600);
        EXPECT_EQ(Wallet()["Coin"], isOffline ? coins : coins + 50);
    }
}
