#include "Common/Scenes/MainMenuParent.h"
#include "Common/Scenes/SceneRoots.h"
#include "Framework/Bank/IBankApi.h"
#include "MiniGames/Arcade/Development/MiniGameLauncher.h"
#include "MiniGames/Arcade/MiniGameScene.h"
#include "MiniGames/Arcade/MiniGameWorld.h"
#include "MiniGames/Arcade/MiniGamesCollection.h"
#include "MiniGames/Arcade/Widgets/RectOverlaps.h"

using Arcade = MiniGameWorld;

TEST_F(Arcade, AnOfferStandsAtItsLevelUntilItIsSkipped)
{
    auto& offers = Get<MiniGamesCollection>();
    Wait(Get<IBankApi>().Source({{"Level", 14}, {}}));
    EXPECT_FALSE(offers.CheckLevel(13));
    EXPECT_TRUE(offers.CheckLevel(14));

    offers.SkipMiniGame();
    Step(30);
    EXPECT_FALSE(offers.CheckLevel(14));
    EXPECT_TRUE(offers.CheckLevel(26));
}

TEST_F(Arcade, TheFourthSkipEndsTheOffersOfAGameAndAWinForgivesTheEarlierOnes)
{
    auto& offers = Get<MiniGamesCollection>();
    auto skip = [&](int times) {
        for (int i = 0; i < times; ++i) offers.SkipMiniGame();
    };
    ASSERT_TRUE(offers.CheckLevel(10));
    skip(3);
    offers.SetWin();
    skip(3);
    EXPECT_TRUE(offers.CheckLevel(57));  // the same game
    skip(1);
    EXPECT_FALSE(offers.CheckLevel(57));
    EXPECT_TRUE(offers.CheckLevel(14));
}

TEST_F(Arcade, AGameThatCannotBeLoadedLeadsBackToTheMenu)
{
    Wait(Get<MiniGameVisit>().Enter(std::make_shared<MiniGameData>()));
    EXPECT_TRUE(Get<SceneRoots>().Menu);
    EXPECT_FALSE(Find<MiniGameFrame>());
    EXPECT_NE(Errors().find("Couldnt get current game"), std::string::npos);
}

TEST_F(Arcade, EveryGameCanBeLeftAtOnceAndLeavesNothingBehind)
{
    OpenMenu();
    for (const auto& [name, game] : MiniGameLauncher::Games(Get<MiniGameCatalogue>()))
    {
        Wait(Get<MiniGameVisit>().Enter(game));
        ASSERT_TRUE(Find<MiniGameFrame>()) << name;
        Wait(Get<MiniGameVisit>().GiveUp());
        EXPECT_FALSE(Find<MiniGameFrame>()) << name;
        EXPECT_EQ(Errors(), "") << name;
    }
}

TEST_F(Arcade, RectanglesThatOnlyTouchDoNotOverlap)
{
    auto squareAt = [&](Vector2 corner) -> Rectangle& {
        auto& square = Get<SceneTree>().Make(Running->Project(), Get<SceneTree>().Root(), "Square").Add<Rectangle>();
        square.SetSize({10, 10});
        square.SetAnchoredPosition(corner);
        return square;
    };
    EXPECT_TRUE(RectOverlaps(squareAt({0, 0}), squareAt({9, -9})));
    EXPECT_FALSE(RectOverlaps(squareAt({0, 0}), squareAt({10, 0})));
}
