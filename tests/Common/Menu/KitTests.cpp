/*
 * Drives the menu's widgets, dialog flows and level titles in a MenuWorld, where the tests set the
 * wallet, the language and the clock. A widget is copied from its packaged template, given a
 * value, and judged by the text of its labels or by the state of the task it returned. PassTime
 * moves the clock that countdowns aim at, while Step and Wait let frames run. Errors returns what
 * was logged, so a test can also demand silence.
 */
#include "Common/Dialogs/ToastView.h"
#include "Common/Dialogs/WebDialog.h"
#include "Common/Menu/CanvasActivation.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/MenuWorld.h"
#include "Common/Menu/PlayerLevels.h"
#include "Common/Menu/StoredTime.h"
#include "Common/Menu/Widgets/Countdown.h"
#include "Common/Menu/Widgets/FeatureLock.h"
#include "Common/Menu/Widgets/ProgressBar.h"
#include "Common/Menu/Widgets/RewardIcon.h"
#include "Engine/Interface/Image.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Utility/PlayerPrefsPro.h"

using namespace std::chrono_literals;
using MenuKit = MenuWorld;

TEST_F(MenuKit, ACountdownWritesEachFormat)
{
    SceneObject& timer = Copy("menu/timer");
    // 3723 is 3600 + 2 * 60 + 3, or 1 hour, 2 minutes and 3 seconds. Minutes drops the rest, 62
    // whole ones. Clock turns to days and hours from a day on, Hearts to words from an hour on,
    // and a time already past stays at zero.
    const std::tuple<TimeFormat, int, const char*> cases[] = {
        {TimeFormat::Seconds, 3723, "01:02:03"},
        {TimeFormat::Words, 3723, "1h 2m"},
        {TimeFormat::Minutes, 3723, "62m"},
        {TimeFormat::Clock, 3723, "01:02:03"},
        {TimeFormat::Clock, 86400 + 3723, "1d 1h"},
        {TimeFormat::ShortClock, 3723, "1:02:03"},
        {TimeFormat::Hearts, 599, "9:59"},
        {TimeFormat::Hearts, 3600, "1h 0m"},
        {TimeFormat::Hearts, -5, "0:00"},
    };
    for (const auto& [style, seconds, text] : cases)
    {
        // Set before Show, which writes the label in the style it finds.
        timer.Get<Countdown>().Style = style;
        timer.Get<Countdown>().Show(seconds);
        EXPECT_EQ(TextOf(timer, "Label"), text);
    }
}

TEST_F(MenuKit, OnlyTheNewestCountdownReachesZero)
{
    SceneObject& timer = Copy("menu/timer");
    // The declarators run in order, so the second Run replaces the first on the same countdown.
    const Task<> old = timer.Get<Countdown>().Run(Now() + 5), newest = timer.Get<Countdown>().Run(Now() + 65);
    PassTime(10s);
    Step(2);
    // Its 5 seconds are over as well, yet it must not count as having reached zero.
    EXPECT_EQ(old.Status(), TaskStatus::Cancelled);
    EXPECT_TRUE(newest.IsPending());
    // 65 - 10 = 55 seconds remain, so the label follows the newest end.
    EXPECT_EQ(TextOf(timer, "Label"), "00:55");

    PassTime(1h);
    Wait(newest);
    EXPECT_EQ(TextOf(timer, "Label"), "00:00");
}

TEST_F(MenuKit, OnlyARunningCountdownFollowsTheLanguage)
{
    SceneObject& timer = Copy("menu/timer");
    auto& countdown = timer.Get<Countdown>();
    countdown.Run(Now() + 7200).Forget();
    Get<Language>().Select("fa");
    EXPECT_NE(TextOf(timer, "Label").find("۰۲:۰۰:۰۰"), std::string::npos);

    countdown.Stop();
    // A stopped countdown has to leave the label alone; if it still listened to the language, it
    // would write its time over this text.
    timer.Child("Label")->Get<Scrivo>().SetText("Finished");
    Get<Language>().Select("en");
    EXPECT_EQ(TextOf(timer, "Label"), "Finished");
}

TEST_F(MenuKit, AWidgetIsHiddenThenLockedThenOpen)
{
    using enum FeatureLock::State;
    SceneObject& widget = Copy("menu/widget");
    // Both bounds belong to the later state: 8 is below the first number and hidden, 9 is already
    // locked, and 15 reaches the second number and opens.
    for (const auto& [level, state] : {std::pair{8, Hidden}, {9, Locked}, {14, Locked}, {15, Open}})
    {
        Wallet().Set("Level", level);
        EXPECT_EQ(widget.Get<FeatureLock>().Show({9, 15, 16}), state) << level;
        EXPECT_EQ(widget.IsActive(), state != Hidden);
        EXPECT_EQ(widget.Child("Lock")->IsActive(), state == Locked);
        EXPECT_EQ(widget.Get<FeatureLock>().Refuse(), state != Open);
    }
    // The third number is only written, not compared: Level counts the levels won, so a stored 15
    // means that the player stands at level 16.
    EXPECT_EQ(TextOf(widget, "Lock/Plate/Label"), "Level 16");
    // Left by the last refusal, at 14, because an open widget refuses nothing.
    EXPECT_EQ(Find<ToastView>()->Text->GetText(), "Unlocks at level 16");
}

TEST_F(MenuKit, APrizeWritesItsAmountInEachStyle)
{
    using enum AmountStyle;
    SceneObject& prize = Copy("menu/prize");
    // The item decides the unit and the style how it is written: InfiniteHeart and InfiniteBomb
    // count minutes, MergeMagnet seconds. Short leaves out a single piece and turns 150 minutes
    // into 2 whole hours, while Value writes x1 and keeps 90 minutes as they are.
    const std::tuple<AmountStyle, BankItem, const char*> cases[] = {
        {Short, {"Rocket", 1}, ""},
        {Short, {"Rocket", 5}, "x5"},
        {Short, {"InfiniteHeart", 0}, "0m"},
        {Short, {"InfiniteHeart", 30}, "30m"},
        {Short, {"InfiniteHeart", 150}, "2h"},
        {Value, {"Rocket", 1}, "x1"},
        {Value, {"InfiniteBomb", 90}, "90m"},
        {Minutes, {"InfiniteBomb", 90}, "90 min"},
        {Minutes, {"MergeMagnet", 30}, "30 sec"},
        {Value, {"MergeMagnet", 30}, "30s"},
        {Number, {"Coin", 5000}, "5,000"},
    };
    for (const auto& [style, item, text] : cases)
    {
        prize.Get<RewardIcon>().Style = style;
        prize.Get<RewardIcon>().Set(item);
        EXPECT_EQ(TextOf(prize, "Amount"), text) << item.Id;
    }
    EXPECT_EQ(Errors(), "");
}

TEST_F(MenuKit, APrizeWithoutAnIconIsShownAsAGiftAndLoggedOnce)
{
    SceneObject& prize = Copy("menu/prize");
    prize.Get<RewardIcon>().Set({"Moon", 2});
    // The second amount must be written although the missing icon is not logged again.
    prize.Get<RewardIcon>().Set({"Moon", 3});

    EXPECT_EQ(TextOf(prize, "Amount"), "x3");
    EXPECT_TRUE(prize.Child("Icon")->Get<Image>().Shown);
    EXPECT_EQ(Errors(), "The prize Moon has no icon: settings/variables.json has no Moon_Icon\n");
}

TEST_F(MenuKit, ABarCountsUpButNeverDown)
{
    SceneObject& bar = Copy("menu/progress");
    bar.Get<ProgressBar>().Set(2, 20);
    const Task<> counting = bar.Get<ProgressBar>().CountTo(18, 20, 1);
    Step(15);
    EXPECT_NE(TextOf(bar, "Label"), "18/20");
    Wait(counting);
    EXPECT_EQ(TextOf(bar, "Label"), "18/20");

    // A lower amount is written at once and the task is already finished, so nobody waits for a
    // bar that runs backwards.
    EXPECT_FALSE(bar.Get<ProgressBar>().CountTo(3, 20).IsPending());
    EXPECT_EQ(TextOf(bar, "Label"), "3/20");
}

TEST_F(MenuKit, AButtonIsDeafWhileItsTaskRunsAndAGrantIsGivenOnce)
{
    for (const bool isOnce : {false, true})
    {
        auto& button = Copy("kit/button-go").Get<Button>();
        // A deque keeps the earlier completions in place when a press adds another. Each run stays
        // open until the test ends it by hand.
        std::deque<Completion<>> runs;
        (isOnce ? OnPressOnce : OnPress)(button, [&] { return runs.emplace_back(CancelToken()).Wait(); });

        button.Click();
        button.Click();
        ASSERT_EQ(runs.size(), 1u);
        // A failed run frees the button in both modes, so a grant that was refused can be tried
        // again.
        runs.back().Fail(std::make_exception_ptr(std::runtime_error("refused")));
        button.Click();
        ASSERT_EQ(runs.size(), 2u);
        runs.back().Set();
        button.Click();
        // After a success OnPressOnce stays deaf and remains at 2, while OnPress starts a third
        // run.
        EXPECT_EQ(runs.size(), isOnce ? 2u : 3u);
    }
}

TEST_F(MenuKit, ADialogThatOpensByItselfHidesThePageAndLeadsOn)
{
    auto& page = Make(R"({"components": [{"type": "CanvasActivation"}]})").Get<CanvasActivation>();
    const Task<> opening = AutoOpen(Get<LoadingPanel>(), Get<WebDialog::Factory>(), {"welcome.html"});
    ASSERT_TRUE(StepUntil([&] { return Find<WebDialog>(); }));
    EXPECT_FALSE(Get<LoadingPanel>().IsRCBlocked());

    page.HideFor(*Find<WebDialog>());
    // The page stays until the dialog has had time to cover it, so that no gap shows while it
    // opens.
    EXPECT_TRUE(page.IsShown());
    Step(60);
    EXPECT_FALSE(page.IsShown());
    EXPECT_TRUE(opening.IsPending());

    int actions = 0;
    Find<WebDialog>()->CloseAnimated();
    // The dialog is already closing here, and the action still has to run, once. The comma counts
    // the call and then returns an empty task.
    Wait(CloseThen(*Find<WebDialog>(), [&] { return ++actions, Task<>(); }));
    Wait(opening);
    EXPECT_EQ(actions, 1);
    EXPECT_TRUE(page.IsShown());
    EXPECT_EQ(Errors(), "");
}

TEST_F(MenuKit, TitlesNameTheNextLevelAndTheOneJustWon)
{
    const int last = Get<LevelsData>().LevelCount();
    struct Case
    {
        int WarmUps, Level, Crowns;
        std::string Next;
        CurrentLevel Played;
        std::string Won;
    };
    // Next counts on from what the wallet holds: 2 warm-ups done lead to the third, 11 levels to
    // the twelfth, and after the last level come stages, one above the crowns. Won goes by the
    // type of what was played, counted from 0: TutorialLevel 4 is Warm-up 5 even with Level at 11.
    // A won stage takes the crowns as they are, 2 giving Stage 2.
    const Case cases[] = {
        {2, 0, 0, "Warm-up 3", {.TutorialLevel = 1, .LevelType = LevelType::Tutorial}, "Warm-up 2"},
        {5, 0, 0, "Level 1", {.TutorialLevel = 4, .LevelType = LevelType::Tutorial}, "Warm-up 5"},
        {5, 11, 0, "Level 12", {.TutorialLevel = 5, .Level = 10}, "Level 11"},
        {5, 11, 0, "Level 12", {.TutorialLevel = 4, .Level = 11, .LevelType = LevelType::Tutorial}, "Warm-up 5"},
        {5, last, 0, "Stage 1", {.TutorialLevel = 5, .Level = last - 1}, Format("Level {0}", last)},
        {5, last, 2, "Stage 3", {.TutorialLevel = 5, .Level = last, .LevelType = LevelType::Champion}, "Stage 2"},
    };
    for (const auto& [warmUps, level, crowns, next, played, won] : cases)
    {
        Wallet().Set("TutorialLevel", warmUps);
        Wallet().Set("Level", level);
        Wallet().Set("Crown", crowns);
        // Written into the shared object, from which PlayerLevels learns what was played.
        Get<CurrentLevel>() = played;
        EXPECT_EQ(Get<PlayerLevels>().NextTitle(), next);
        EXPECT_EQ(Get<PlayerLevels>().WonTitle(), won);
    }

    Wallet().Set("TutorialLevel", 2);
    Get<PlayerLevels>().SkipTutorialLevels();
    EXPECT_EQ(Wallet()["TutorialLevel"], 5);
}

TEST_F(MenuKit, AStoredTimeOfTheWrongKindCountsAsAbsent)
{
    // Whole numbers count, also as text and beyond 32 signed bits, as 4102444800 is. Text with
    // anything after the digits, fractions, null and lists give no time.
    const std::pair<const char*, std::optional<int64_t>> cases[] = {
        {"4102444800", 4102444800}, {R"("17")", 17}, {"null", {}}, {R"("17h")", {}}, {"1.5", {}}, {"[]", {}}};
    for (const auto& [json, time] : cases)
    {
        Get<MyProfile>().Profile()->AddMetaData("End", Json::Parse(json));
        EXPECT_EQ(StoredTime(Get<MyProfile>(), "End"), time) << json;
    }
    // Nothing was stored under this key in the preferences, and that too is absence and not zero.
    EXPECT_EQ(StoredTime(Get<PlayerPrefsPro>(), "End"), std::nullopt);
}
