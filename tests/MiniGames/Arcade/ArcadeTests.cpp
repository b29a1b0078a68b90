#include "Common/Scenes/MainMenuParent.h"
#include "Common/Scenes/SceneRoots.h"
#include "Framework/Bank/IBankApi.h"
#include "MiniGames/Arcade/Development/MiniGameScriptable.h"
#include "MiniGames/Arcade/MiniGameBehaviour.h"
#include "MiniGames/Arcade/MiniGameScene.h"
#include "MiniGames/Arcade/MiniGameWorld.h"
#include "MiniGames/Arcade/MiniGamesCollection.h"
#include "MiniGames/Arcade/Movers/ObjectMover.h"
#include "MiniGames/Arcade/ObjectPooler.h"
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
    for (const auto& [name, game] : MiniGameScriptable::Games(Get<MiniGameCatalogue>()))
    {
        Wait(Get<MiniGameVisit>().Enter(game));
        ASSERT_TRUE(Find<MiniGameFrame>()) << name;
        Wait(Get<MiniGameVisit>().GiveUp());
        EXPECT_FALSE(Find<MiniGameFrame>()) << name;
        EXPECT_EQ(Errors(), "") << name;
    }
}

TEST_F(Arcade, AMoverReturnsToItsPoolOnceHoweverItsWayEnds)
{
    Enter<MiniGameBehaviour>(MiniGameNames::JumpUp);
    auto& pool = *Find<ObjectPooler>();
    auto spawn = [&]() -> ObjectMover& {
        auto& mover = pool.GetObject(0).Get<ObjectMover>();
        mover.Spawn({-1, 2});
        return mover;
    };
    auto secondsInPlay = [&](const ObjectMover& mover) {
        return SecondsUntil([&] { return !mover.Owner().IsActiveSelf(); }, 60);
    };

    ObjectMover& passing = spawn();
    passing.Move(3);
    EXPECT_NEAR(secondsInPlay(passing), 30, 0.05);  // a cloud's delay
    EXPECT_NEAR(passing.Owner().Position().X, -1 + 3 * 30, 0.1);
    passing.BackToPool();

    int turns = 0;
    ObjectMover& turning = spawn();
    turning.Move(2, -1, 3, 1, [&] { ++turns; });
    EXPECT_NEAR(secondsInPlay(turning), 2, 0.1);
    EXPECT_EQ(turns, 1);

    std::set<const ObjectMover*> all;
    for (int i = 0; i < 4; ++i) all.insert(&spawn());
    EXPECT_EQ(all.size(), 4u);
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
