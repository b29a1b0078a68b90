/*
 * Replays recorded games with the present rules and assets and compares the hash that each replay
 * returns with the recorded one, so that a changed outcome shows.
 */
#include "Board/Simulation/GoldenGame.h"
#include "Engine/Data/Assets.h"
#include <gtest/gtest.h>

using namespace Core;

// Recorded by ./tools/simulate --record tests/Board/Simulation/golden-games.txt
TEST(Golden, GamesGoAsTheyWent)
{
    Files place("", "assets");
    Assets source(place);
    BoardAssets assets(source);
    auto games = GoldenGame::Read("tests/Board/Simulation/golden-games.txt");
    // An emptied record would let the loop below pass without playing a game.
    ASSERT_GE(games.size(), 30u);
    for (const GoldenGame& game : games)
        EXPECT_EQ(game.Play(source, assets), game.Hash) << game.Level << " with seed " << game.Seed;
}
