/*
 * Tests the rules of timed events: joining for a fee, counting collected items, claiming and
 * skipping missions, and levels that open later. The fixture plays the player, with the
 * definitions, the running events, a clock and 100 coins, and hands them to a fresh EventRules for
 * each request. Join, Claim and Skip pass through Outcome, which turns prizes or a refusal into
 * one string to compare. State carries on from line to line within a test, so the order of the
 * steps matters.
 */
#include "Framework/Events/EventRules.h"
#include <gtest/gtest.h>

struct EventRulesTests : testing::Test
{
    // Lies 500 after the starting Now and within the time of both events.
    static constexpr int64_t Midnight = 1500;
    EventDefList Defs;
    UserEventList Events;
    int64_t Now = 1000;
    int Coins = 100;

    EventRulesTests()
    {
        FromJson(Defs, R"({"Events": {
            "Hunt": {"Id": "Hunt", "StartTs": 900, "EndTs": 2000, "AutoStart": true, "EntryFee": [{"Id": "Coin", "Value": 10}],
                "Rewards": [{"Id": "event", "Value": 1}], "Levels": [
                {"Missions": [{"Id": "a", "Collectible": "Star", "Count": 3, "Rewards": [{"Id": "a", "Value": 1}]}]},
                {"Rewards": [{"Id": "level", "Value": 1}], "Missions": [
                    {"Id": "b", "Collectible": "Star", "Count": 2, "Rewards": [{"Id": "b", "Value": 1}],
                        "Skippable": true, "SkipPrice": {"Id": "Coin", "Value": 60}},
                    {"Id": "c", "Collectible": "Key", "Count": 1, "Rewards": [{"Id": "c", "Value": 1}]}]}]},
            "Daily": {"Id": "Daily", "StartTs": 0, "EndTs": 9000, "JoinLimitNum": -1, "DailyLevel": true, "Levels": [
                {"Missions": [{"Id": "d", "Collectible": "Star", "Count": 1}]},
                {"Missions": [{"Id": "d", "Collectible": "Star", "Count": 1}]}]}}})");
    }

    // Built anew for each request, so a test can move Now and the next request sees it.
    EventRules Rules() { return {Defs, Events, Now, Midnight}; }
    // Looks at the first item of a price alone, so a price must have at least one. It throws
    // before it takes coins, so a refused payment costs nothing.
    EventRules::Pay Pay()
    {
        return [this](const std::vector<BankItem>& price) {
            if (price[0].Value > Coins) throw RuleViolation("too dear");
            Coins -= price[0].Value;
        };
    }
    void Add(BankItem item) { Rules().AddRecords({&item, 1}); }

    // The ids of the prizes, or why the rules refused, which must have changed nothing.
    std::string Outcome(const std::function<EventRules::Prizes()>& request)
    {
        // Events and coins are compared as text, so a rule that changes something and refuses
        // afterwards fails here.
        const std::string before = ToJson(Events) + std::to_string(Coins);
        try
        {
            std::string ids;
            for (const PendingPrizeDTO& prize : request())
                ids += (prize.Prize.Rewards.empty() ? "nothing" : prize.Prize.Rewards[0].Id) + " ";
            return ids;
        }
        catch (const RuleViolation& refusal)
        {
            EXPECT_EQ(ToJson(Events) + std::to_string(Coins), before) << refusal.what();
            return refusal.what();
        }
    }
    std::string Join(const char* id)
    {
        JoinDTO dto;
        dto.Id = dto.AliasId = id;
        // One more than the Midnight given to the rules, so a test can tell which of the two a
        // timeout came from.
        dto.MidNightTs = Midnight + 1;
        // The comma drops the result of the rules' Join, so a successful join reads as an empty
        // string.
        return Outcome([&] { return Rules().Join(dto, Pay()), EventRules::Prizes(); });
    }
    std::string Claim(const char* id, const char* mission)
    {
        return Outcome([&] { return Rules().Claim({id, mission}); });
    }
    // Levels count from 0: Hunt has 0 and 1, so 2 is not found.
    std::string Skip(int level, const char* mission)
    {
        return Outcome([&] { return Rules().Skip({"Hunt", level, mission}, Pay()); });
    }
};

TEST_F(EventRulesTests, AnEventIsJoinedOnceInAPeriod)
{
    EXPECT_EQ(Join("Race"), "Event Race not found");
    EXPECT_EQ(Rules().Joinable().Events.size(), 2u);
    EXPECT_EQ(Join("Hunt"), "");
    EXPECT_EQ(Coins, 90);
    EXPECT_EQ(Join("Hunt"), "already joined event {id");
    EXPECT_EQ(Rules().Joinable().Events.size(), 1u);

    Add({"Star", 5});
    // Five stars fill the 3 of mission a, and the 2 left over complete b.
    EXPECT_EQ(Claim("Hunt", ""), "a b ") << "the surplus counts for the next level";
    Add({"Key", 1});
    EXPECT_EQ(Claim("Hunt", ""), "mission already claimed");
    // c completes the last level, so one claim brings the prizes of the mission, the level and the
    // event, in this order.
    EXPECT_EQ(Claim("Hunt", "c"), "c level event ");
    // The finished event is no longer active, but a time stays under Recent, and the next join is
    // refused.
    EXPECT_EQ(ToJson(Events), R"({"ActiveEvents":{},"Recent":{"Hunt":[1000]}})");
    EXPECT_EQ(Join("Hunt"), "Join limit reached");

    // Now becomes 87400, past both EndTs, yet Hunt can be joined again: the request gets as far as
    // the fee of 10, which 9 coins do not cover.
    Now += 86400;
    Coins = 9;
    EXPECT_EQ(Rules().Joinable().Events.size(), 1u);
    EXPECT_EQ(Join("Hunt"), "too dear");
}

TEST_F(EventRulesTests, NamedMissionsAreClaimedOrSkipped)
{
    EXPECT_EQ(Claim("Hunt", "a"), "event not found");
    EXPECT_EQ(Skip(1, "b"), "User doesn't have event");
    Join("Hunt");
    EXPECT_EQ(Claim("Hunt", "a"), "") << "it is not done";
    EXPECT_EQ(Claim("Hunt", "b"), "mission not found");
    EXPECT_EQ(Skip(2, "a"), "Level not found");
    EXPECT_EQ(Skip(0, "b"), "Mission not found");
    EXPECT_EQ(Skip(0, "a"), "Mission not skippable");
    // b exists and is skippable, but the player is still on level 0 and does not have it yet.
    EXPECT_EQ(Skip(1, "b"), "User mission not found");

    Add({"Star", 4});
    EXPECT_EQ(Claim("Hunt", "a"), "a ") << "though the next level has no such mission";
    EXPECT_EQ(Events.GetActive("Hunt")->Missions[0].Progress, 1);
    Coins = 59;
    EXPECT_EQ(Skip(1, "b"), "too dear");
    Coins = 120;
    EXPECT_EQ(Skip(1, "b"), "b ");
    EXPECT_EQ(Skip(1, "b"), "mission already claimed");
    // The price of 60 was taken once from 120; the refused second skip cost nothing.
    EXPECT_EQ(Coins, 60);
}

TEST_F(EventRulesTests, ALevelWaitsForItsTimeAndNoLongerAfterTheClockWasSetBack)
{
    Defs.Events.at("Hunt").Levels[0].TimeoutDuration = 50;
    Join("Hunt");
    // Joined at 1000 with a wait of 50, the level opens at 1050, so the star at 1049 is lost. 999
    // lies before the join, and there the star counts as well.
    for (auto [now, progress] : {std::pair{1049, 0}, {1050, 1}, {999, 2}})
    {
        Now = now;
        Add({"Star", 1});
        EXPECT_EQ(Events.GetActive("Hunt")->Missions[0].Progress, progress);
    }
}

TEST_F(EventRulesTests, DailyLevelsUnlockAtMidnight)
{
    Join("Daily");
    Add({"Star", 2});
    Claim("Daily", "d");
    Add({"Star", 1});
    // The star left over from the first level and the one added after the claim are both lost,
    // because the next level is locked until midnight.
    EXPECT_EQ(Events.GetActive("Daily")->Missions[0].Progress, 0);
    Now = Midnight;
    Add({"Star", 1});
    EXPECT_EQ(Claim("Daily", "d"), "nothing ");

    // With a JoinLimitNum of -1 Daily can be joined again at once, unlike Hunt.
    EXPECT_EQ(Join("Daily"), "");
    EXPECT_EQ(Events.GetActive("Daily")->TimeoutTs, Midnight + 1) << "who joins again begins tomorrow";
}
