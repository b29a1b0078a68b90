#include "Common/Shop/ShopWorld.h"
#include "Framework/Events/EventManager.h"
#include "Framework/Events/UserEventList.h"
#include "Meta/Madness/MadnessEventLogic.h"

// The propellers' levels ask for 5, 10 and 20.
struct MadnessTests : ShopWorld
{};

TEST_F(MadnessTests, PrizesComeOnceAndByTheClaimAloneWithoutAWalletCall)
{
    auto& event = Get<PropellerMadnessLogic>();
    SetTime(std::chrono::seconds(event.ChestEventDef()->StartTs + 60));
    Wait(event.Initialize());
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
