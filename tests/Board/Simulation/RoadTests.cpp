/*
 * Plays the levels that the settings list, to show that they can be won and that their ids differ,
 * and checks that a trusted seed reproduces its board. The games use the hint player with a fixed
 * seed, so a failure repeats. The last test compares boards as text, once chosen by the seed
 * passed in and once by the level's own list.
 */
#include "Board/Simulation/BoardText.h"
#include "Board/Simulation/Player.h"
#include "Board/Simulation/TrustedSeeds.h"
#include "Engine/Data/Assets.h"
#include <gtest/gtest.h>
#include <set>

TEST(Road, EveryLevelIsItsOwnAndCanBeWon)
{
    Files place("", "assets");
    Assets source(place);
    Core::BoardAssets rules(source);
    const Json road = source.ReadJson("settings/levels");
    std::set<std::string> ids;
    for (const Json& address : road["levelsLoader"].Items())
    {
        SCOPED_TRACE(address.AsText());
        Core::LevelData level = *source.Load<Core::LevelData>(address.AsText());
        EXPECT_TRUE(ids.insert(level.UniqueId()).second) << "another level has the UniqueId " << level.UniqueId();
        if (!level.BonusLevel) level.SetMoveCount(200);  // so that only a goal that the board cannot give is missed
        const Core::GameRecord game = Core::PlayLevel(level, rules, 1, Core::Player::Style::Hint);
        EXPECT_TRUE(game.IsWon);
        EXPECT_EQ(game.Faults, 0);
    }
}

// Who comes so far knows every piece, and a stage returns round after round.
TEST(Road, ChampionStagesTeachNothingAndCanBeWon)
{
    Files place("", "assets");
    Assets source(place);
    Core::BoardAssets rules(source);
    const Json road = source.ReadJson("settings/levels");
    for (const Json& address : road["ChampLevelsLoader"].Items())
    {
        SCOPED_TRACE(address.AsText());
        Core::LevelData stage = *source.Load<Core::LevelData>(address.AsText());
        EXPECT_TRUE(stage.LevelTutorials.empty());
        stage.SetMoveCount(200);
        EXPECT_TRUE(Core::PlayLevel(stage, rules, 1, Core::Player::Style::Hint).IsWon);
    }
}

TEST(Road, ALevelThatTrustsASeedBeginsWithTheBoardThatWasFound)
{
    Files place("", "assets");
    Assets source(place);
    Core::BoardAssets rules(source);
    Core::LevelData level = *source.Load<Core::LevelData>("levels/20");
    level.HighRisk = false;
    // The lambda sees level by reference, so the flag and the seeds set in the loop below take
    // effect in the next call.
    auto boardOf = [&](int seed) {
        return BoardText(Core::SimulatedGame(level, rules, seed).Result().FinalGrid->Grid(), false);
    };
    const std::vector<int> seeds = Core::FindTrustedSeeds(level, rules, 1, 3);
    EXPECT_EQ(seeds.size(), 3u);
    for (int seed : seeds)
    {
        // The round before has left the flag on. It must be off here, so that the seed passed in
        // makes the board to compare with.
        level.HighRisk = false;
        const std::string found = boardOf(seed);
        level.HighRisk = true;
        level.TrustedSeeds = {seed};
        // 77 is passed in, yet the board must be the one of the trusted seed; this shows that the
        // level's list decides.
        EXPECT_EQ(boardOf(77), found) << seed;
    }
}
