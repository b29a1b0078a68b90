/*
 * Checks the wallet rules on one wallet and a small definition, with the time passed in as plain
 * seconds. Source, Sink and Refill forward to WalletRules with the fixture's wallet, whose state
 * carries over from call to call, so their order within a test matters. Expected hearts follow
 * from a limit of 5 and one new heart every 100 seconds.
 */
#include "Framework/Bank/WalletRules.h"
#include <gtest/gtest.h>

struct WalletRulesTests : testing::Test
{
    static constexpr int64_t Now = 1'000'000;
    BankDef Def;
    UserWallet Wallet;

    WalletRulesTests()
    {
        FromJson(Def, R"({"Bundles": {"Chest": {}}, "Currencies": {"Heart":
            {"Id": "Heart", "HasMax": true, "MaxCapacity": 5, "IsAutoSource": true, "AutoSourceInterval": 100}}})");
    }
    void Source(std::vector<BankItem> items, int64_t now = Now) { WalletRules::Source(Wallet, Def, items, now); }
    void Sink(std::vector<BankItem> items, int64_t now = Now) { WalletRules::Sink(Wallet, Def, items, now); }
    bool Refill(int64_t now) { return WalletRules::Refill(Wallet, Def.Currencies.at("Heart"), now); }
    int64_t UnlimitedFor()
    {
        int64_t end = 0;
        return Wallet.IsCurrencyInfinite("Heart", Now, &end) ? end - Now : 0;
    }
};

TEST_F(WalletRulesTests, AChangeIsMadeWholeOrNotAtAll)
{
    Source({{"Coin", 100}, {"Gem", 2}, {"Coin", -30}});
    EXPECT_THROW(Source({{"Coin", 1}, {"Chest", 1}}), RuleViolation);
    EXPECT_THROW(Sink({{"Coin", 1}, {"Chest", 0}}), RuleViolation);
    // Each 60 fits into 100, but amounts of one currency are added up, and 120 does not. Nor may
    // the -100 below make room for 150.
    EXPECT_THROW(Sink({{"Gem", 1}, {"Coin", 60}, {"Coin", 60}}), RuleViolation);
    EXPECT_THROW(Sink({{"Coin", -100}, {"Coin", 150}}), RuleViolation);
    EXPECT_EQ(Wallet.Wallet().ToString(), "[Coin:100, Gem:2]");
    Sink({{"Gem", 1}, {"Coin", 60}, {"Coin", -5}, {"Egg", 0}});
    Source({{"Gem", INT32_MAX}});
    EXPECT_EQ(Wallet.Wallet().ToString(), "[Coin:40, Gem:2147483647, Egg:0]");
}

TEST_F(WalletRulesTests, UnlimitedHeartsFillUpAndCostNothing)
{
    // Positive minutes are added to what is left: 600 + 1800 = 2400. Negative ones set the time
    // anew, so -30 gives 1800, and 0 ends it.
    for (auto [minutes, seconds] : {std::pair{10, 600}, {30, 2400}, {-30, 1800}, {0, 0}, {1, 60}})
    {
        Source({{"InfiniteHeart", minutes}});
        EXPECT_EQ(UnlimitedFor(), seconds) << minutes;
    }
    Sink({{"Heart", 9}});
    EXPECT_EQ(Wallet["Heart"], 5);
    Source({{"InfiniteZestlePass", 100}, {"InfiniteHeart", 1}});
    EXPECT_EQ(Wallet["Heart"], 8);
    // 60 seconds were left and 60 were added: at Now + 120 the time is just over and a heart costs
    // again.
    Sink({{"Heart", 1}}, Now + 120);
    EXPECT_EQ(Wallet["Heart"], 7);
}

TEST_F(WalletRulesTests, UnlimitedHeartsOfAFutureThatWasTakenBackLastNoLonger)
{
    constexpr int64_t Year = 365 * 86400;
    WalletRules::RefillAll(Wallet, Def, Now + Year);
    Source({{"InfiniteHeart", 30}}, Now + Year);
    // The time left is cut to the 30 minutes that were given, and a second pass takes nothing
    // more.
    for (int pass = 0; pass < 2; ++pass) WalletRules::RefillAll(Wallet, Def, Now);
    EXPECT_EQ(UnlimitedFor(), 1800);
}

TEST_F(WalletRulesTests, HeartsComeBackWithTime)
{
    EXPECT_FALSE(Refill(Now));
    EXPECT_EQ(Wallet["Heart"], 5) << "without a timer it is filled at once";
    Sink({{"Heart", 4}});
    EXPECT_FALSE(Refill(Now + 99));
    EXPECT_TRUE(Refill(Now + 250));
    EXPECT_EQ(Wallet["Heart"], 3);
    EXPECT_EQ(GetNextAutoSourceTime(Wallet, "Heart"), Now + 300);

    // The hearts of 300, 400 and 500 make 6, above the limit; the next refill brings it back to 5.
    EXPECT_TRUE(Refill(Now + 550));
    EXPECT_EQ(Wallet["Heart"], 6);
    EXPECT_FALSE(Refill(Now + 551));
    EXPECT_EQ(Wallet["Heart"], 5);

    Sink({{"Heart", 4}});
    // The timer starts again from the earlier time, so one heart is due 100 seconds later.
    Refill(Now - 500'000);  // the clock was wrong until now
    Refill(Now - 499'900);
    EXPECT_EQ(Wallet["Heart"], 2);
    WalletRules::RefillAll(Wallet, Def, INT64_MAX - 1);
    EXPECT_EQ(Wallet["Heart"], 5);
}
