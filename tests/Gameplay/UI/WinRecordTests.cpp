#include "Framework/Bank/UserWallet.h"
#include "Gameplay/UI/LevelEnd/WinRecord.h"
#include <gtest/gtest.h>

// What the server counts, item by item and in order.
TEST(WinRecordTests, CountsWhatAWinIsWorth)
{
    using enum WinFacts::Kind;
    struct Case
    {
        const char* Name;
        WinFacts Facts;
        Amounts Owned;
        const char* Record;
    };
    const Case cases[] = {
        {"the very first tutorial level", {.Level = Tutorial, .Prize = {20, 1}, .Streak = 1}, {},
            "LevelFactor 1, PrizeFactor 1, Coin 20, TutorialLevel 1"},
        {"a tutorial level in between, as hard and doubled as may be",
            {.Level = Tutorial,
                .LevelNo = 3,
                .Prize = {40, 2},
                .PrizeFactor = 2,
                .TournamentUnlock = 0,
                .PassUnlock = 0},
            {}, "LevelFactor 2, PrizeFactor 2, TutorialLevel 1"},
        {"the first regular level", {.Level = Regular, .IsFirstRegular = true, .Prize = {20, 1}, .Streak = 1}, {},
            "LevelFactor 1, PrizeFactor 1, Coin 20, Star 1, CurrentStar 1, Level 1, Bomb 3, Rocket 3, Disco 3, "
            "WinStreak 1, FirstTryWin 1"},
        {"a hard one, doubled; the tournament opens with it",
            {.Level = Regular,
                .LevelNo = 29,
                .Prize = {40, 2},
                .PrizeFactor = 2,
                .TournamentUnlock = 30,
                .PassUnlock = 31},
            {{"StarCup", 6}, {"MaxStarCup", 8}},
            "LevelFactor 2, PrizeFactor 2, Coin 40, Star 4, CurrentStar 4, StarCup 4, TotalStarCup 4, MaxStarCup 2, "
            "Level 1"},
        {"everything at once, no new highest",
            {.Level = Regular,
                .LevelNo = 40,
                .Prize = {60, 3},
                .TournamentUnlock = 30,
                .PassUnlock = 41,
                .MergeItemKey = "Egg",
                .Propellers = 2,
                .Greens = 5,
                .Streak = 4},
            {{"StarCup", 6}, {"MaxStarCup", 9}, {"WinStreak", 4}},
            "LevelFactor 3, PrizeFactor 1, Coin 60, Star 3, CurrentStar 3, StarCup 3, TotalStarCup 3, Key 3, Egg 5, "
            "Level 1, PropellerCol 6, GreenCol 15, FirstTryWin 1"},
        {"a stage after the last level",
            {.Level = Stage, .LevelNo = 50, .Prize = {20, 1}, .PrizeFactor = 2, .MergeItemKey = "Egg"},
            {{"ProfileCrown", 3}, {"MaxCrown", 4}},
            "LevelFactor 1, PrizeFactor 2, Coin 20, Star 2, CurrentStar 2, Crown 1, ProfileCrown 2, TotalCrown 2, "
            "MaxCrown 1"},
    };
    for (const Case& one : cases)
    {
        UserWallet wallet;
        for (const auto& [id, amount] : one.Owned) wallet.Set(id, amount);
        std::string record;
        for (const BankItem& item : RecordOfWin(one.Facts, wallet))
            record += (record.empty() ? "" : ", ") + item.Id + " " + std::to_string(item.Value);
        EXPECT_EQ(record, one.Record) << one.Name;
    }
}
