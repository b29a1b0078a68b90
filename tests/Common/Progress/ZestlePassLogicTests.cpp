#include "App/GameWorld.h"
#include "Common/Progress/ZestlePassLogic.h"

struct ZestlePassLogicTests : GameWorld
{
    ZestlePassLogic& Pass() { return Get<ZestlePassLogic>(); }
    int64_t Seconds(const char* time)
    {
        return floor<std::chrono::seconds>(*Get<Clock>().ReadIso(time)).time_since_epoch().count();
    }
};

TEST_F(ZestlePassLogicTests, ASeasonIsACalendarMonth)
{
    struct Case
    {
        const char *Now, *End;
        bool IsActive;  // when it was bought on 31 January 2028
    };
    Get<UserWallet>().Set("ZestlePassBuyTs", int(Seconds("2028-01-31T23:10:00Z") / 3600));
    for (const Case& c : {Case{"2028-01-01T00:00:00Z", "2028-02-01T08:30:00Z", true},
             {"2028-01-31T23:59:59Z", "2028-02-01T08:30:00Z", true},
             {"2028-02-01T00:00:00Z", "2028-03-01T08:30:00Z", false},
             {"2028-02-29T12:00:00Z", "2028-03-01T08:30:00Z", false},
             {"2028-12-15T12:00:00Z", "2029-01-01T08:30:00Z", false},
             {"2029-01-15T12:00:00Z", "2029-02-01T08:30:00Z", false}})
    {
        EXPECT_EQ(Pass().GetZestlePassEndTs(Seconds(c.Now)), Seconds(c.End)) << c.Now;
        EXPECT_EQ(Pass().IsZestlePassActive(Seconds(c.Now)), c.IsActive) << c.Now;
    }
}

TEST_F(ZestlePassLogicTests, KeysClimbTheLadder)
{
    struct Case
    {
        int Keys, Step, Ready;
    };
    for (const Case& c : {Case{0, 1, 1}, {1, 1, 1}, {2, 2, 2}, {10, 6, 6}, {12, 6, 6}, {13, 7, 7}, {49, 15, 15},
             {50, 15, 16}, {2'000'000'000, 15, 16}, {-1, 0, 0}})
    {
        EXPECT_EQ(Pass().GetStepIndex(c.Keys), c.Step) << c.Keys;
        EXPECT_EQ(Pass().GetZestlePassReadyItemsCount(c.Keys), c.Ready) << c.Keys;
    }
    EXPECT_EQ(Pass().GetTotalKeysBeforeStepIndex(7), 13);
    EXPECT_EQ(Pass().GetTotalKeysBeforeStepIndex(99), 50);

    Get<UserWallet>().Set("Key", 4);
    Get<ZestlePassData>().SetNormalPrizeClaimed(2);
    EXPECT_EQ(Pass().GetZestlePassReadyItems(false), (std::vector<BankItem>{{"Coin", 100}}));
    EXPECT_EQ(Pass().GetZestlePassReadyItems(true).front(), (BankItem{"Coin", 400}));
}
