#include "Engine/Interface/Image.h"
#include "MiniGames/Arcade/MiniGameWorld.h"
#include "MiniGames/Arcade/MiniGamesCollection.h"
#include "MiniGames/RatCatcher/Rat.h"
#include "MiniGames/RatCatcher/RatCatcherManager.h"

struct Cheese : MiniGameWorld
{
    // The one rat that can be tapped, which is also the only one that is seen.
    Button& LitRat()
    {
        Button* lit = nullptr;
        for (Rat* rat : Find<RatCatcherManager>()->Owner().AllInChildren<Rat>())
        {
            auto& button = rat->Owner().Get<Button>();
            EXPECT_EQ(rat->Owner().Child("Look/Rat")->Get<Image>().Tint.A, button.Interactable ? 1 : 0);
            if (button.Interactable) EXPECT_EQ(std::exchange(lit, &button), nullptr);
        }
        if (!lit) throw std::logic_error("no rat looks out");
        return *lit;
    }
};

TEST_F(Cheese, ARatWaitsThreeSecondsAtEveryFrameRate)
{
    for (int rate : {30, 120})
    {
        auto& game = Enter<RatCatcherManager>(MiniGameNames::RatCatcher);
        Begin();
        Step(30);
        LitRat().Click();
        EXPECT_NEAR(SecondsUntil([&] { return game.IsLost(); }, rate), 3, 0.05) << rate;
        Wait(Get<MiniGameVisit>().GiveUp());
    }
    EXPECT_EQ(Errors(), "");
}

TEST_F(Cheese, EachCatchFillsTheTimerAndShowsARatEvenInTheSameHole)
{
    auto& game = Enter<RatCatcherManager>(MiniGameNames::RatCatcher);
    Begin();
    Step(30);
    int catches = 0;
    for (Button *last = nullptr, *now = &LitRat(); now != last || catches < 3; last = std::exchange(now, &LitRat()))
    {
        now->Click();
        ASSERT_EQ(game.Score(), ++catches);
        Step(catches < 3 ? 174 : 35);  // at first with a tenth of a second to spare
    }
    EXPECT_FALSE(game.IsLost());

    Step(150);
    EXPECT_TRUE(game.IsLost());
    LitRat().Click();
    EXPECT_EQ(game.Score(), catches);
    EXPECT_EQ(Errors(), "");
}

TEST_F(Cheese, WhoLeavesAfterTheEndHasNotSkippedTheGame)
{
    constexpr int OfferedAt = 47, MostSkips = 3;
    auto& offers = Get<MiniGamesCollection>();
    ASSERT_TRUE(offers.CheckLevel(OfferedAt));
    for (int visit = 0; visit <= MostSkips; ++visit)
    {
        auto& game = Enter<RatCatcherManager>(MiniGameNames::RatCatcher);
        Begin();
        ASSERT_TRUE(StepUntil([&] { return game.IsLost(); }));
        Find<MiniGameFrame>()->Owner().Child("Content/Frame/Safe/Exit")->Get<Button>().Click();
        Step();
        ASSERT_TRUE(StepUntil([&] { return !Get<MiniGameVisit>().IsOnTheWay(); }));
    }
    EXPECT_TRUE(offers.CheckLevel(OfferedAt));
}
