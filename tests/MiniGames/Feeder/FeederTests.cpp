#include "MiniGames/Arcade/MiniGameWorld.h"
#include "MiniGames/Arcade/MiniGamesCollection.h"
#include "MiniGames/Feeder/FeederManager.h"
#include "MiniGames/Feeder/FoodElement.h"
#include "MiniGames/Feeder/HungryCharacter.h"

using Side = HungryCharacterType;

TEST(FeedingOrder, FavoursTheCatButNeverFeedsAFullGuestNorTheBirdThreeTimes)
{
    const struct
    {
        std::string Draws, Hungry, Sides;
    } cases[] = {
        {"0", "LR", "L"},  // it equals the two empty entries
        {"1", "LR", "L"},
        {"2", "LR", "R"},
        {"11111", "LR", "LLRLL"},
        {"222", "LR", "RRL"},
        {"2200", "LR", "RRRR"},
        {"0211", "L", "LLLL"},
        {"1022", "R", "RRRR"},
    };
    for (const auto& test : cases)
    {
        FeedingOrder order;
        std::string sides;
        for (char draw : test.Draws)
        {
            const Side side = order.Next(draw - '0', test.Hungry.starts_with('L'), test.Hungry.ends_with('R'));
            sides += side == Side::Left ? 'L' : 'R';
        }
        EXPECT_EQ(sides, test.Sides) << test.Draws;
    }
}

struct SnackBar : MiniGameWorld
{
    FeederManager& Open() { return Enter<FeederManager>(MiniGameNames::Milkshake); }
    Side Wanted() { return Find<FeederManager>()->WhoWantsCurrentFood(); }
    bool WaitForFood()
    {
        return StepUntil([&] { return Wanted() != Side::None; }, 5);
    }
    static Vector2 WayTo(Side side) { return {side == Side::Left ? -2.f : 2.f, 0}; }
    HungryCharacter& Guest(Side side)
    {
        auto guests = Find<FeederManager>()->Owner().AllInChildren<HungryCharacter>();
        return **std::ranges::find(guests, side, &HungryCharacter::ID);
    }

    void Swipe(Vector2 centimetres)
    {
        const Vector2 from = Get<Screen>().Size() / 2;
        Get<Pointer>().Press(from);
        Get<Pointer>().MoveTo(from + centimetres * Get<Screen>().PixelsPerCentimetre());
        Get<Pointer>().Release();
        Step(3);
    }
};

TEST_F(SnackBar, OnlyASidewaysSwipeOfTheRightLengthServesAndTwoFullGuestsPayOnce)
{
    Open();
    ASSERT_TRUE(WaitForFood());
    const int bird = Guest(Side::Left).Amount, cat = Guest(Side::Right).Amount;
    EXPECT_TRUE(bird >= 4 && bird <= 5 && cat >= bird - 2 && cat <= bird) << bird << " " << cat;
    for (Vector2 ignored : {Vector2{0.3f, 2}, {0, -2}, {0.9f, 0}, {-10.5f, 0}}) Swipe(ignored);
    ASSERT_NE(Wanted(), Side::None);

    for (int food = 0; food < bird + cat; ++food)
    {
        ASSERT_TRUE(WaitForFood());
        const Vector2 way = WayTo(Wanted()) + Vector2{0, float(food % 3 - 1) * 2};
        Swipe(way);
        Swipe(way * -1);  // the zone is empty by now
    }
    EXPECT_EQ(ClaimCoins(), 40);
    EXPECT_EQ(Errors(), "");
}

// Another window may come to the front.
TEST_F(SnackBar, ASwipeThatIsBrokenOffServesNobody)
{
    Open();
    ASSERT_TRUE(WaitForFood());
    const Side side = Wanted();
    const Vector2 middle = Get<Screen>().Size() / 2;
    Get<Pointer>().Press(middle);
    Get<Pointer>().MoveTo(middle + WayTo(side) * Get<Screen>().PixelsPerCentimetre());
    Get<Pointer>().LoseFocus();
    Step(3);
    EXPECT_EQ(Wanted(), side);
}

TEST_F(SnackBar, AFlickOfTheMouseMayGoFurtherThanAFingerOnAPhone)
{
    Get<Screen>().SetPixelsPerCentimetre(38);
    Open();
    ASSERT_TRUE(WaitForFood());
    const HungryCharacter& guest = Guest(Wanted());
    const int amount = guest.Amount;
    Swipe(WayTo(Wanted()) * 6);
    Step(60);
    EXPECT_EQ(guest.Amount, amount - 1);
}

TEST_F(SnackBar, AWrongFoodLosesWithThatGuestsPictureAndARetryBeginsAfresh)
{
    auto& game = Open();
    ASSERT_TRUE(WaitForFood());
    Swipe(WayTo(Wanted()));
    ASSERT_TRUE(WaitForFood());
    const Side wrong = Wanted() == Side::Left ? Side::Right : Side::Left;
    Swipe(WayTo(wrong));
    ASSERT_TRUE(StepUntil([&] { return Find<MiniGameReplayDialog>(); }));
    EXPECT_EQ(game.GetThumbnail().Name(), wrong == Side::Left ? "lost-bird" : "lost-cat");

    game.Retry();
    Step();
    EXPECT_EQ(game.Owner().AllInChildren<FoodElement>().size(), 1u);
    EXPECT_GE(Guest(Side::Left).Amount, 4);
    EXPECT_EQ(Guest(Side::Right).Index, Get<FeederData>().CatFood);
    EXPECT_EQ(Errors(), "");
}

TEST_F(SnackBar, TheHintStopsTimeOnceAndMissedFoodsCostNothingAndAreRemoved)
{
    auto& game = Open();
    ASSERT_TRUE(StepUntil([&] { return Get<FrameLoop>().TimeScale() == 0; }));
    const Side side = Wanted();
    const int amount = Guest(side).Amount;
    Step(300);
    Swipe(WayTo(side));  // the swipe that dismisses the hint counts
    Step(60 * 60);
    EXPECT_EQ(Get<FrameLoop>().TimeScale(), 1);
    EXPECT_EQ(Guest(side).Amount, amount - 1);
    EXPECT_FALSE(game.HasEnded());
    EXPECT_LE(game.Owner().AllInChildren<FoodElement>().size(), 3u);
}

// It would stop the time with nothing left to swipe.
TEST_F(SnackBar, TheHintDoesNotInterruptASwipe)
{
    Open();
    ASSERT_TRUE(WaitForFood());
    Step(20);
    const Vector2 from = Get<Screen>().Size() / 2, way = WayTo(Wanted()) * Get<Screen>().PixelsPerCentimetre();
    Get<Pointer>().Press(from);
    Step(30);
    EXPECT_EQ(Get<FrameLoop>().TimeScale(), 1);
    Get<Pointer>().MoveTo(from + way);
    Get<Pointer>().Release();
    Step(60);
    EXPECT_EQ(Get<FrameLoop>().TimeScale(), 1);
}

TEST_F(SnackBar, TheOffersDifficultySetsTheTimeInTheZoneAtAnyFrameRate)
{
    const struct
    {
        MiniGameLevelData Offer;
        double FramesPerSecond, Seconds;
    } cases[] = {
        {{.Difficulty = 1, .Game = MiniGameNames::Milkshake}, 30, 1.9},
        {{.Difficulty = 2, .Game = MiniGameNames::Milkshake}, 30, 1.14},
        {{.Difficulty = 2, .Game = MiniGameNames::Milkshake}, 120, 1.14},
        {{.Difficulty = 2, .Game = MiniGameNames::Flappy}, 120, 1.9},
    };
    for (const auto& test : cases)
    {
        Start();
        Get<MiniGamesCollection>().CurrentData = test.Offer;
        Open();
        ASSERT_TRUE(WaitForFood());
        Swipe(WayTo(Wanted()));  // before the hint
        ASSERT_TRUE(WaitForFood());
        int frames = 0;
        for (; Wanted() != Side::None && frames < 1000; ++frames) Running->Step(1 / test.FramesPerSecond);
        EXPECT_NEAR(frames / test.FramesPerSecond, test.Seconds, 0.05);
    }
}
