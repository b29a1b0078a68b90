/*
 * Brings levels to a win, a loss or an early exit, and checks the goals, dialogs, rewards and
 * charges on the way. BeginToWin clears the goals and makes one real move, RunOut spends the last
 * move, and Press submits a button repeatedly, so a test that uses it also proves that impatience
 * neither pays nor charges twice. Level looks into the scope of the open board, so these helpers
 * need an open level. Several tests start the game again on its own folder or on a copy, because
 * what counts after a cut-off is what had reached the disk.
 */
#include "App/GameWorld.h"
#include "App/StartingWallet.h"
#include "Board/Pieces/BoardAssets.h"
#include "Board/Simulation/Player.h"
#include "Common/Ads/AdvertSheet.h"
#include "Common/Analytics/EventFile.h"
#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Common/Dialogs/ToastView.h"
#include "Common/Level/LevelResults.h"
#include "Engine/Data/FullDisk.h"
#include "Engine/Data/TemporaryFolder.h"
#include "Engine/Draw/Text.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/HitArea.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/UI/Goals/GridTargetItem.h"
#include "Gameplay/UI/Goals/TargetItem.h"
#include "Gameplay/UI/InGameMenu.h"
#include "Gameplay/UI/LevelEnd/OutOfMoveDialog.h"
#include "Gameplay/UI/LevelEnd/QuitPanelDialog.h"
#include "Gameplay/UI/LevelEnd/ReplayDialog.h"
#include "Gameplay/UI/LevelEnd/WinDialog.h"
#include "Gameplay/UI/PowerUps/PowerUpPanel.h"
#include "Gameplay/UI/TestPanels/TestUiManager.h"

// Levels from their goals to their end, through the buttons that a player presses.
struct LevelEndTests : GameWorld
{
    Scope& Level() { return Find<GridView>()->Owner().In(); }
    int Owned(const char* id) { return Get<UserWallet>()[id]; }

    // A move that a player would make; with its goals met it wins, as the last one it loses.
    void Move()
    {
        // Made anew with the same seed for each move, so nothing carries over from earlier calls.
        Core::Player player(Core::Player::Style::Hint, Level().Get<Core::BoardAssets>(), 1);
        Core::Command move = player.Next(Level().Get<Core::LevelModel>());
        move.What == Core::Command::Kind::Swap ? Find<GridView>()->Swap(move.From, move.To)
                                               : Find<GridView>()->Click(move.From);
    }
    // The number is what shall be left after the winning move: for 4 the board is set to 5, and
    // the move itself uses one.
    void BeginToWin(int movesLeft)
    {
        auto goals = Level().Get<Core::GoalTracker>().GetGoals();
        for (Core::LevelGoalData& goal : goals) goal.Count = 0;
        // The goals were edited in a copy; this puts them back as the current ones, so that the
        // next move finds them met.
        Level().Get<Core::GoalTracker>().Revert(goals);
        LeaveMoves(movesLeft + 1);
        Move();
    }
    void LeaveMoves(int count)
    {
        // Adds the difference, which is negative when the level still has more moves than wanted.
        Level().Get<Core::GridController>().AddAdditionalMove(count - Find<GridView>()->GetRemainingMove());
    }
    void RunOut()
    {
        LeaveMoves(1);
        Move();
        ASSERT_TRUE(StepUntil([&] { return Find<OutOfMoveDialog>() != nullptr; }));
        // Gives the dialog half a second to settle before a test presses its buttons.
        Step(30);
    }

    // Twice, as impatient fingers do.
    template <class Dialog> void Press(const char* button)
    {
        // The reference turns false once its button is destroyed, so the later presses reach it
        // only while it exists. The third comes after three frames, when a dialog may already be
        // closing. No frame follows it, so a caller has to step on to see its effect.
        Ref<Button> pressed = Find<Dialog>()->Owner().Child(button)->template Get<Button>();
        pressed->Submit();
        if (pressed) pressed->Submit();
        Step(3);
        if (pressed) pressed->Submit();
    }
};

TEST_F(LevelEndTests, GoalsFollowThePiecesThatFlyToThem)
{
    OpenMenu();
    OpenLevel(1);
    TargetItem& goal = *Find<TargetItem>();
    // Sets the goal to 12, whatever the level asks for, so that the numbers below are known.
    Level().Get<Topic<Core::NeedTargetSet>>().Publish({goal.PieceId(), 12});
    std::vector<int> told;
    Level().Get<Topic<Core::DoneTargetUpdate>>().Subscribe(
        {}, [&](const Core::DoneTargetUpdate& update) { told.push_back(update.Count); });
    // Five starting points make five flights, in step with the count of 5 set below.
    Core::NeedTargetUpdate update{
        goal.PieceId(), Core::PieceLayer::Middleground, {}, {{-2, 0}, {2, 1}, {0, 0}, {1, 1}, {3, -2}}};
    update.GoalData.Count = 5;
    Level().Get<Topic<Core::NeedTargetUpdate>>().Publish(update);
    // The true count drops at once, 12 - 5 = 7, while the shown one waits for the flights to land.
    EXPECT_EQ(goal.Count(), 7);
    EXPECT_EQ(goal.AnimatedCount(), 12);
    std::vector<int> shown;
    // Notes each new number on the counter, which must go down one by one as the flights arrive
    // and skip none.
    ASSERT_TRUE(StepUntil([&] {
        if (shown.empty() || shown.back() != goal.AnimatedCount()) shown.push_back(goal.AnimatedCount());
        return goal.AnimatedCount() == 7;
    }));
    EXPECT_EQ(shown, (std::vector{12, 11, 10, 9, 8, 7}));
    // Each of the five landings reports the true count, which has been 7 since the update.
    EXPECT_EQ(told, (std::vector{7, 7, 7, 7, 7}));  // never what is shown

    Level().Get<Topic<Core::NeedTargetUpdate>>().Publish(update);  // and the level is left while they fly
    Step(10);
    OpenMenu();
    EXPECT_EQ(Errors(), "");
}

// Flights come from a pool. Whatever an earlier group did to their way, the next one starts from the template's.
TEST_F(LevelEndTests, TheWayToAGoalStaysTheSame)
{
    OpenLevel(1);
    const TargetItem& goal = *Find<TargetItem>();
    // Publishes a group of flights and returns how far down their way bends, taken from the lowest
    // point of the active ones. Pooled flights that are at rest are inactive and must not count,
    // as they may still hold the way of an earlier group.
    auto lowestPoint = [&](std::vector<Vector3> from) {
        Core::NeedTargetUpdate update{goal.PieceId(), Core::PieceLayer::Middleground, {}, std::move(from)};
        update.GoalData.Count = int(update.ParticlesStartPos.size());
        Level().Get<Topic<Core::NeedTargetUpdate>>().Publish(update);
        Step(3);
        float lowest = 0;
        for (AnimateTargetItem* flight : Get<SceneTree>().Root().AllInChildren<AnimateTargetItem>())
            if (flight->Owner().IsActive())
                lowest = std::min(lowest, flight->Owner().Child("Target/Below")->LocalPosition().Y);
        // Two seconds for the group to land, so that the next call does not measure it, too.
        Step(120);
        return lowest;
    };
    // A group takes a deeper way than a single flight, which makes a way left over from the other
    // kind visible.
    const float alone = lowestPoint({{1, 0}}), together = lowestPoint({{-2, 0}, {2, 1}});
    EXPECT_LT(together, alone);
    // Groups and single flights take turns, so each measurement follows one of the other kind.
    for (int move = 0; move < 3; ++move)
    {
        EXPECT_FLOAT_EQ(lowestPoint({{-2, 0}, {2, 1}}), together);
        EXPECT_FLOAT_EQ(lowestPoint({{1, 0}}), alone);
    }
}

// A piece that waits for others counts only what is meant for it.
TEST_F(LevelEndTests, PiecesCollectTheirOwnGoals)
{
    OpenLevel(11);
    GridTargetItem& item = *Find<GridTargetItem>();
    const PieceView& curtain = *item.Owner().FindInParents<PieceView>();
    // The opening animation waits for a flag that may be set only when the last flight has landed.
    const PieceAnimationData& opening = *curtain.AnimationController()->Find(PieceAnimation::Destroy);
    const int whole = item.Count();
    ASSERT_GT(whole, 1);
    // The hammer is chosen first and then used on the curtain's own cell; it takes one from the
    // count.
    Level().Get<GridView>().PowerUp(Core::PowerUpType::ExplodeCell);
    Level().Get<GridView>().Click(curtain.Coord());
    ASSERT_TRUE(StepUntil([&] { return item.AnimatedCount() < whole; })) << "a hammer wears it down, too";
    const int needed = item.Count();
    EXPECT_EQ(needed, whole - 1);

    // Right kind of damage and right amount, but no piece is named, so the curtain must not count
    // it.
    Core::NeedTargetUpdate update{curtain.Rules()->Damage->Damager, Core::PieceLayer::Middleground,
        Core::ViewGoalData(Core::PieceInstanceId::None, needed), std::vector<Vector3>(size_t(needed))};
    Level().Get<Topic<Core::NeedTargetUpdate>>().Publish(update);
    EXPECT_EQ(item.Count(), needed) << "these fly to another piece";
    // The same update, now with the curtain's own id, brings the true count to 0 at once.
    update.GoalData = Core::ViewGoalData(curtain.UniqueId, needed);
    Level().Get<Topic<Core::NeedTargetUpdate>>().Publish(update);
    EXPECT_EQ(item.Count(), 0);
    // Nothing is left to collect, but the flights are still on their way, so the curtain must not
    // open yet.
    EXPECT_FALSE(opening.DynamicWaitCompleted);
    ASSERT_TRUE(StepUntil([&] { return item.AnimatedCount() == 0; }));
    EXPECT_TRUE(opening.DynamicWaitCompleted);
    EXPECT_EQ(Errors(), "");
}

TEST_F(LevelEndTests, AWinCountsOnce)
{
    for (bool skips : {false, true})
    {
        SCOPED_TRACE(skips ? "skipped" : "watched");
        // Each pass gets a fresh world, or the second would start with the rewards of the first.
        SetUp();
        OpenMenu();
        Get<UserWallet>().Set("Heart", 3);
        // With two levels behind it, winning the third raises the record to 3.
        Get<UserWallet>().Set("Level", 2);
        const int coins = Owned("Coin"), stars = Owned("Star");
        OpenLevel(3);
        BeginToWin(4);
        Step();
        EXPECT_EQ(Owned("Level"), 3) << "the record leaves when the winning move begins";
        // Measured one frame after the winning move. The celebration and the dialog are then held
        // to this sum, so coins that are paid again on the way would show.
        const int paid = Owned("Coin") - coins;
        EXPECT_GT(paid, 20) << "with what the last boosters will bring";
        EXPECT_EQ(Owned("Star"), stars + 1);
        EXPECT_EQ(Owned("Heart"), 4);
        if (skips)
        {
            // Looked for from the root canvas of the menu and switched on by hand, as the
            // celebration has not offered it yet.
            SceneObject& skip = *Get<SceneTree>().First<InGameMenu>()->Owner().FindInParents<Canvas>()->Owner().Child(
                "WinSequence/Skip");
            skip.SetActive(true);
            skip.Get<Button>().Submit();
        }
        // A skipped celebration must reach the dialog within a far shorter limit than a watched
        // one.
        ASSERT_TRUE(StepUntil([&] { return Find<WinDialog>() != nullptr; }, skips ? 1 : 40));
        EXPECT_EQ(Find<GridView>()->GetRemainingMove(), 0) << "what was left has become boosters";
        EXPECT_EQ(Owned("Coin"), coins + paid);
        auto& results = Get<LevelResults>();
        EXPECT_TRUE(results.HasResult && results.Win);
        EXPECT_EQ(std::ranges::find_if(results.Results, IsCoin)->Value, paid);
        Step(60);
        Press<WinDialog>("Window/Content/Continue");
        ASSERT_TRUE(StepUntil([&] { return !Find<GridView>() && !Get<LoadingPanel>().IsActive(); }));
        // Continue was pressed more than once and the record must still be 3.
        EXPECT_EQ(Owned("Level"), 3);
        EXPECT_EQ(Errors(), "");
    }
}

// A new player sees the first celebration whole. In the second one the way to skip comes late: with nothing left to
// convert, later than the win dialog.
TEST_F(LevelEndTests, SkippingIsOfferedToWhoKnowsTheCelebration)
{
    // With 12 moves left a new player is not offered the skip, but one who has done a lesson is.
    // With 0 left the celebration is over before the offer would come.
    for (const auto& [lessonsDone, movesLeft, isOffered] : {std::tuple(0, 12, false), {1, 12, true}, {1, 0, false}})
    {
        SCOPED_TRACE(Format("{0} {1}", lessonsDone, movesLeft));
        OpenMenu();
        Get<UserWallet>().Set("TutorialLevel", lessonsDone);
        OpenWithLessons(1, lessonsDone);
        // The lesson of this level is removed, so that the winning move is all that happens on the
        // board.
        Level().Get<TutorialManager>().Dispose();
        const SceneObject& skip =
            *Find<InGameMenu>()->Owner().FindInParents<Canvas>()->Owner().Child("WinSequence/Skip");
        BeginToWin(movesLeft);
        bool wasOffered = false;
        ASSERT_TRUE(StepUntil(
            [&] {
                // Remembered from frame to frame, because the button may come and go before the
                // dialog opens.
                wasOffered = wasOffered || skip.IsActive();
                return Find<WinDialog>() != nullptr;
            },
            60));
        EXPECT_EQ(wasOffered, isOffered);
        // An offer that comes late must not appear over the dialog either, so the test waits on
        // before it looks.
        Step(150);
        EXPECT_FALSE(skip.IsActive());
    }
}

// Launches wait for what still falls to where they strike: else the rest of the feast waits for pieces that are gone.
TEST_F(LevelEndTests, TheCelebrationRunsThrough)
{
    OpenMenu();
    // Different seeds make different boards, and so different boosters and falls during the
    // celebration.
    for (int seed : {1, 2, 3, 4, 5, 6})
    {
        SCOPED_TRACE(seed);
        OpenLevel(4, seed);
        BeginToWin(12);
        ASSERT_TRUE(StepUntil([&] { return Find<WinDialog>() != nullptr; }, 90));
        EXPECT_EQ(Errors(), "");
        // Read after the celebration. The log line is sought with the same number twice, such as
        // "from 35 to 35", which shows that the counter had arrived by itself and needed no
        // correction.
        const int coins = Find<TargetItem>()->Count();
        const std::string nothingToCorrect = Format("Target Error. Updated target Coin from {0} to {0}", coins);
        EXPECT_NE(std::ranges::find(Lines.Lines, nothingToCorrect, &LogLine::Text), Lines.Lines.end())
            << "a coin did not fly to its counter";
        // Emptied for the next seed, which could otherwise find the line of this one.
        Lines.Lines.clear();
    }
}

// However the game is cut off, all that the win brings is on disk, and never twice.
TEST_F(LevelEndTests, AWinSurvivesTheEndOfTheProgram)
{
    OpenMenu();
    const int coins = Owned("Coin");
    OpenLevel(1);
    BeginToWin(3);
    // One frame is enough for the reward to be stored; the first copy is taken right after it.
    Step();
    const std::filesystem::path copy = Folder.Path() / "cut-off";
    std::vector<std::filesystem::path> copies;
    // Every half second of the celebration the whole data folder is copied, up to 60 times. Each
    // copy is what a program that ended at that moment would have left behind.
    for (int moment = 0; !Find<WinDialog>() && moment < 60; ++moment, Step(30))
    {
        copies.push_back(copy / std::to_string(moment));
        std::filesystem::remove_all(copies.back());
        std::filesystem::create_directories(copies.back());
        std::filesystem::copy(Data, copies.back(), std::filesystem::copy_options::recursive);
    }
    Step(10);
    // Taken from the game that ran to its end; each copy that is tried must hold the same sum.
    const int won = Owned("Coin") - coins;
    EXPECT_GT(won, 20);
    // Tries the copies 1, 5, 9 and so on, each with a start of its own.
    for (size_t i = 1; i < copies.size(); i += 4)
    {
        Start(copies[i]);
        EXPECT_EQ(Owned("Level"), 1);
        EXPECT_EQ(Owned("Coin"), coins + won) << "also the coins of the moves that were left";
    }

    // Closed in the usual way, it is also told that the level was won.
    SetUp();
    OpenMenu();
    OpenLevel(1);
    BeginToWin(3);
    Step(30);
    Running->Quit();
    // Starts again on the folder that the game has just left, not on a copy.
    Start();
    EXPECT_EQ(Owned("Level"), 1);
    EXPECT_GT(Owned("Coin"), coins + 20);
    // Quitting during the celebration also ends a level, but it must not start a row of losses.
    EXPECT_EQ(Get<PlayerPrefsPro>().GetInt(ProgressionDataManager::LossesInARowKey), 0) << "it counts as left, too";
    EXPECT_NE(Get<Files>().Read(Data / EventFile::Name)->find(R"("levels_played":"1")"), std::string::npos);
}

TEST_F(LevelEndTests, MoreMovesCostMoreEachTime)
{
    OpenMenu();
    // Filled up to exactly 10000 whatever the player started with, since the table below counts
    // down from there.
    Wait(Get<IBankApi>().Source(BankItem{"Coin", 10000 - Owned("Coin")}));  // so that the server knows of them
    OpenLevel(4);
    // The price rises by 1000 each time until it stays at 2900: 10000 - 900 = 9100, then 7200,
    // 4300 and 1400.
    for (auto [cost, left] : {std::pair{900, 9100}, {1900, 7200}, {2900, 4300}, {2900, 1400}})
    {
        SCOPED_TRACE(cost);
        RunOut();
        EXPECT_FALSE(Get<LevelResults>().Win);
        Press<OutOfMoveDialog>("Window/Content/KeepPlaying");
        EXPECT_EQ(Owned("Coin"), left);
        ASSERT_TRUE(StepUntil([&] { return !Find<OutOfMoveDialog>(); }));
        EXPECT_EQ(Find<GridView>()->GetRemainingMove(), 5);
        EXPECT_FALSE(Find<GridView>()->IsGameEnded());
        // The next RunOut makes a move of its own, so the board has to come to rest first.
        ASSERT_TRUE(StepUntil([&] { return !Find<GridView>()->Moving; }));
    }
    RunOut();
    // The price is still 2900 and only 1400 are left, so the dialog stays open and nothing is
    // taken.
    Press<OutOfMoveDialog>("Window/Content/KeepPlaying");  // too few coins: the offer stands
    EXPECT_EQ(Owned("Coin"), 1400);
    Press<OutOfMoveDialog>("Window/Close");
    ASSERT_TRUE(StepUntil([&] { return Find<ReplayDialog>() && !Find<OutOfMoveDialog>(); }));
    Step(30);
    // The last child of its parent, so no sibling dialog comes after it.
    EXPECT_EQ(Find<ReplayDialog>()->Owner().Parent()->Children().back(), &Find<ReplayDialog>()->Owner());

    const int hearts = Owned("Heart");
    Ref<GridView> lost = *Find<GridView>();
    Press<ReplayDialog>("Window/Content/Play");
    // The old board must be gone and the new one ready; a check for any board would be met by the
    // lost one.
    ASSERT_TRUE(StepUntil([&] { return !lost && Find<GridView>() && Find<GridView>()->Inited(); }));
    // Playing again costs one heart, although the button was pressed more than once.
    EXPECT_EQ(Owned("Heart"), hearts - 1);
    EXPECT_EQ(Find<GridView>()->GetRemainingMove(), Find<GridView>()->Services().LevelData.MoveCount());
    Step(2);  // touches are held back until the level's lesson is shown
    EXPECT_FALSE(Get<LoadingPanel>().IsRCBlocked());
    EXPECT_EQ(Errors(), "");
}

TEST_F(LevelEndTests, AChampionWhoKeepsLosingIsOfferedMoreMoves)
{
    const int levels = Get<LevelsData>().LevelCount();
    OpenMenu();
    Get<UserWallet>().Set("Level", levels);
    // Level and Crown together make 100, whatever the number of levels in the game.
    Get<UserWallet>().Set("Crown", 100 - levels);
    // Eight losses are set beforehand, so the one that RunOut adds meets a player who has been
    // losing for a while.
    Get<PlayerPrefsPro>().SetInt(ProgressionDataManager::LossesInARowKey, 8);
    Wait(Get<IBankApi>().Source(BankItem{"Coin", 1000}));
    OpenLevel(levels + 1);
    RunOut();
    Press<OutOfMoveDialog>("Window/Content/KeepPlaying");
    ASSERT_TRUE(StepUntil([&] { return !Find<OutOfMoveDialog>(); }));
    // The same button gives 20 moves here, where other players get 5.
    EXPECT_EQ(Find<GridView>()->GetRemainingMove(), 20);
    EXPECT_EQ(Errors(), "");
}

TEST_F(LevelEndTests, AFullDiskNeverChargesWithoutGiving)
{
    OpenMenu();
    SetWallet(Running->Project(), {{"Coin", 2000}});
    OpenLevel(4);
    RunOut();
    {
        // In force until the end of the block, so the purchase and the message about it both
        // happen with no room on the disk.
        FullDisk full;
        Press<OutOfMoveDialog>("Window/Content/KeepPlaying");
        ASSERT_TRUE(StepUntil([&] { return !Find<OutOfMoveDialog>(); }));
        // 2000 - 900 = 1100: the price is taken and the moves are given, though nothing can be
        // written.
        EXPECT_EQ(Owned("Coin"), 1100);
        EXPECT_EQ(Find<GridView>()->GetRemainingMove(), 5);
        EXPECT_TRUE(StepUntil([&] { return Find<ToastView>() != nullptr; }, 2)) << "the player is told";
        // Long enough for the first message to go; the wait after it must then run out without a
        // second one.
        Step(5 * 60);
        EXPECT_FALSE(StepUntil([&] { return Find<ToastView>() != nullptr; })) << "once";
    }
    // The disk has room again, and the game gets three seconds to write what it still holds.
    Step(3 * 60);
    const TemporaryFolder killed;
    // Copied while the game runs, so the new start sees just what is on disk and not what an
    // orderly exit would add.
    std::filesystem::copy(Data, killed.Path(), std::filesystem::copy_options::recursive);
    Start(killed.Path());
    EXPECT_EQ(Owned("Coin"), 1100);
    // Closes the game before its folder goes: the local folder is destroyed at the end of the
    // test, earlier than the fixture's members.
    Running.reset();
}

// The player leaves while pieces fall; then plays again or goes home.
TEST_F(LevelEndTests, TheLevelMayBeLeftAtAnyMoment)
{
    OpenMenu();
    // The number is both the seed of the board and the frames between the steps, so each round
    // leaves at another point of the fall.
    for (int frames : {1, 9, 25, 50})
    {
        SCOPED_TRACE(frames);
        // One heart pays for the first replay below and leaves none for the second.
        Get<UserWallet>().Set("Heart", 1);
        OpenLevel(8, frames);
        Move();
        Step(frames);
        Get<Pointer>().PressBack();
        Step(2);
        Level().Get<Topic<Core::NeedQuitPanel>>().Publish();  // asked for twice
        Step(frames);
        // The back key and the message both asked for the panel, yet there may be one.
        ASSERT_EQ(Get<SceneTree>().Root().AllInChildren<QuitPanelDialog>().size(), 1u);
        Press<QuitPanelDialog>("Window/Content/Quit");
        ASSERT_TRUE(StepUntil([&] { return Find<ReplayDialog>() && !Find<QuitPanelDialog>(); }));
        Step(frames);
        // Quit was pressed more than once, which must not stack a second dialog on the first.
        EXPECT_EQ(Get<SceneTree>().Root().AllInChildren<ReplayDialog>().size(), 1u);
        EXPECT_FALSE(Find<QuitPanelDialog>());

        // Turns false when the board is destroyed, which tells the new board from the one that was
        // left.
        Ref<GridView> left = *Find<GridView>();
        Press<ReplayDialog>("Window/Content/Play");
        ASSERT_TRUE(StepUntil([&] { return !left && Find<GridView>() && Find<GridView>()->Inited(); }));
        EXPECT_EQ(Owned("Heart"), 0);
        Move();
        Step(frames);
        // The second time the panel is asked for by the message alone, while the pieces of the
        // last move may still fall.
        Level().Get<Topic<Core::NeedQuitPanel>>().Publish();
        ASSERT_TRUE(StepUntil([&] { return Find<QuitPanelDialog>() != nullptr; }));
        Press<QuitPanelDialog>("Window/Content/Quit");
        ASSERT_TRUE(StepUntil([&] { return Find<ReplayDialog>() != nullptr; }));
        Press<ReplayDialog>("Window/Content/Play");  // there is no heart left for it
        Step(60);
        // Without a heart the dialog has to stay, so that the player can still go home through it.
        EXPECT_TRUE(Find<ReplayDialog>());
        Press<ReplayDialog>("Window/Close");
        ASSERT_TRUE(StepUntil([&] { return !Find<GridView>() && !Get<LoadingPanel>().IsActive(); }));
    }
    EXPECT_EQ(Errors(), "");
}

TEST_F(LevelEndTests, SettingsOpenEveryTime)
{
    OpenMenu();
    OpenLevel(1);
    SceneObject& hud = Find<InGameMenu>()->Owner();
    SceneObject& panel = *hud.Child("SettingsPanel");
    for (int time : {1, 2, 3})
    {
        SCOPED_TRACE(time);
        hud.Child("Settings")->Get<Button>().Submit();
        Step(40);
        EXPECT_TRUE(panel.IsActive());
        // The full size has to be reached each time; a scale left over from closing would show
        // from the second round on.
        EXPECT_EQ(panel.LocalScale(), (Vector3{1, 1, 1}));
        Get<Pointer>().PressBack();
        Step(40);
        EXPECT_FALSE(panel.IsActive());
    }
    // The back key closed the settings three times and must not have reached the level behind
    // them.
    EXPECT_FALSE(Find<QuitPanelDialog>());
}

// 88 pixels of a screen that is 720 wide.
TEST_F(LevelEndTests, EveryButtonFitsAFinger)
{
    auto look = [&](const char* at) {
        for (const Button* button : Get<SceneTree>().Root().AllInChildren<Button>())
        {
            // A hit area counts in place of the drawn rectangle, so a small picture may still have
            // a large enough button.
            const auto* area = button->Owner().Find<HitArea>();
            const Vector2 size = area ? area->Size : button->Owner().Get<::Rectangle>().Size();
            // 88 pixels times 1.5 are 132 in the units of the interface. The smaller side decides,
            // and inactive buttons are passed over.
            if (button->IsActive()) EXPECT_GE(std::min(size.X, size.Y), 132) << at << ": " << button->Owner().Name;
        }
    };
    OpenMenu();
    look("menu");
    // One is owned, so that the button for using it can be pressed further down.
    Get<UserWallet>().Set("ShufflePowerUp", 1);
    OpenLevel(23);  // all power-ups are open
    Find<InGameMenu>()->Owner().Child("Settings")->Get<Button>().Submit();
    Step(40);
    look("settings");
    Get<Pointer>().PressBack();
    Step(40);
    Find<InGameMenu>()->Owner().Child("PowerUps/Shuffle/Active")->Get<Button>().Submit();
    Step(40);
    look("shuffle");
    Get<Pointer>().PressBack();
    Step(40);
    // The first press of the back key closed the shuffle panel; this one asks to leave the level.
    Get<Pointer>().PressBack();
    Step(40);
    look("quit");
    Press<QuitPanelDialog>("Window/Content/Stay");
    Step(40);
    RunOut();
    look("out of moves");
    Press<OutOfMoveDialog>("Window/Close");
    Step(40);
    ASSERT_TRUE(Find<ReplayDialog>());
    look("replay");
}

TEST_F(LevelEndTests, APowerUpIsSpentWhenItIsUsed)
{
    OpenMenu();
    for (const char* id : {"RowPowerUp", "ShufflePowerUp"}) Get<UserWallet>().Set(id, 3);
    OpenLevel(23);  // all power-ups are open
    // Submits the button twice within one frame and expects a single panel.
    auto open = [&](const char* which) {
        SceneObject& button = *Find<InGameMenu>()->Owner().Child(which);
        button.Child("Active")->Get<Button>().Submit();
        button.Child("Active")->Get<Button>().Submit();
        Step(30);
        ASSERT_EQ(Get<SceneTree>().Root().AllInChildren<PowerUpPanel>().size(), 1u);
    };
    open("PowerUps/Row");
    // Closing the panel without a choice costs nothing and must not go on to the quit dialog.
    Get<Pointer>().PressBack();
    ASSERT_TRUE(StepUntil([&] { return !Find<PowerUpPanel>(); }, 2));
    EXPECT_FALSE(Find<QuitPanelDialog>());
    EXPECT_EQ(Owned("RowPowerUp"), 3);

    open("PowerUps/Row");
    // The click on a locked cell is ignored and spends nothing. The panel stays open, so the same
    // click works once the cell is free.
    auto& locked = Level().Get<Core::LockedPiecesInput>();
    locked.Lock(Vector2Int{2, 2}, true);  // as while something still happens there
    Find<GridView>()->Click({2, 2});
    Step(10);
    locked.Unlock(Vector2Int{2, 2});
    EXPECT_EQ(Owned("RowPowerUp"), 3);
    Find<GridView>()->Click({2, 2});
    ASSERT_TRUE(StepUntil([&] { return !Find<PowerUpPanel>(); }, 5));
    // Of three one is gone, and that only after the click that had an effect.
    EXPECT_EQ(Owned("RowPowerUp"), 2);
    ASSERT_TRUE(StepUntil([&] { return !Find<GridView>()->Moving; }));

    open("PowerUps/Shuffle");
    // A shuffle needs no cell; it is started by a button on the panel, which spends one however
    // often it is pressed.
    Press<PowerUpPanel>("Note/Shuffle/Button");
    ASSERT_TRUE(StepUntil([&] { return !Find<PowerUpPanel>(); }, 5));
    EXPECT_EQ(Owned("ShufflePowerUp"), 2);
}

// An advert is offered once in a level, and not again for a while.
TEST_F(LevelEndTests, AnAdvertGivesMovesOnce)
{
    OpenMenu();
    OpenLevel(4);
    RunOut();
    Press<OutOfMoveDialog>("Window/Content/Advert");
    Press<AdvertSheet>("Window/Close");  // too early
    ASSERT_TRUE(StepUntil([&] { return !Find<AdvertSheet>(); }));
    // An advert that was closed too early gives nothing and does not use up the offer.
    EXPECT_TRUE(Find<OutOfMoveDialog>());
    Press<OutOfMoveDialog>("Window/Content/Advert");
    // Nobody closes the advert this time; the dialog goes away by itself once the moves are given.
    ASSERT_TRUE(StepUntil([&] { return !Find<OutOfMoveDialog>(); }));
    EXPECT_EQ(Find<GridView>()->GetRemainingMove(), 5);
    EXPECT_EQ(Owned("Coin"), 1000);
    // The wallet holds the moment at which adverts return. It lies 240 seconds ahead, less up to 5
    // that may have passed since.
    const int64_t left = Owned("AdTime") - Get<IOnlineTime>().UtcNowOffset();
    EXPECT_TRUE(left >= 235 && left <= 240) << left;
    ASSERT_TRUE(StepUntil([&] { return !Find<GridView>()->Moving; }));
    RunOut();
    // In the same level the offer is gone altogether.
    EXPECT_FALSE(Find<OutOfMoveDialog>()->Owner().Child("Window/Content/Advert")->IsActive());

    OpenLevel(4);
    RunOut();
    SceneObject& advert = *Find<OutOfMoveDialog>()->Owner().Child("Window/Content/Advert");
    // In a new level it is shown again but cannot be pressed, as the waiting time has not run out.
    EXPECT_TRUE(advert.IsActive());
    EXPECT_FALSE(advert.Get<Button>().Interactable);
    EXPECT_EQ(Errors(), "");
}

TEST_F(LevelEndTests, OnlyADevelopmentBuildHasTheDevelopersMenu)
{
    OpenLevel(2);
    EXPECT_EQ(Find<TestUiManager>(), nullptr);

    // A fresh world, with the flag set before the menu and the level are opened.
    SetUp();
    Get<DevelopmentBuild>().Value = true;
    OpenMenu();
    OpenLevel(2);
    auto press = [&](const char* button) {
        Find<TestUiManager>()->Owner().Child(button)->Get<Button>().Submit();
        Step(3);
    };
    const Text& chosen = Find<TestUiManager>()->Owner().Child("play_id_panel/drp_id/lbl_test")->Get<Text>();
    press("btn_id_panel");
    press("play_id_panel/btn_play_next");
    EXPECT_EQ(chosen.Value, "BombLaunch");
    press("btn_test");
    press("test_panel/btn_report");
    // The report must leave exactly one entry in the folder.
    EXPECT_EQ(Get<Files>().List(Get<Files>().Data() / "GameLogs").size(), 1u);
    press("test_panel/btn_lose");
    EXPECT_TRUE(StepUntil([&] { return Find<OutOfMoveDialog>() != nullptr; }));

    OpenMenu();
    // With one level behind the player, the win of level 2 raises the record to 2, as an ordinary
    // win would.
    Get<UserWallet>().Set("Level", 1);
    OpenLevel(2);
    press("btn_test");
    press("test_panel/btn_win");
    EXPECT_TRUE(StepUntil([&] { return Find<WinDialog>() != nullptr; }));
    EXPECT_EQ(Owned("Level"), 2);
    EXPECT_EQ(Errors(), "");
}
