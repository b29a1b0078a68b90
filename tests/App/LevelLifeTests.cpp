/*
 * Plays whole levels in a running game and checks that opening, leaving, restarting or failing to
 * open one leaves the loop, the scene and the clock as they were. The fixture steps the game
 * itself, so a started load or move gets on as the tests step. The two leak tests compare counts
 * of waiting tasks and living objects with a baseline taken in the menu. The others set the shared
 * CurrentLevel before opening a level and look at the board that results.
 */
#include "App/GameWorld.h"
#include "Board/Pieces/BoardAssets.h"
#include "Board/Simulation/Player.h"
#include "Common/Level/LevelsData.h"
#include "Common/Scenes/MainMenuParent.h"
#include "Common/Scenes/VelmoraScenes.h"
#include "Engine/Services/AppEvents.h"
#include "Gameplay/Pieces/Effects/PeriodicShake.h"
#include "Gameplay/UI/GameplayCoreInstaller.h"
#include "Gameplay/UI/Goals/LevelTargetPopUp.h"
#include "Gameplay/UI/LevelsCollection.h"

// Move asks the given player for its next command on the current model and hands it to whichever
// board is found at that moment, so it also works after a board was replaced.
struct LevelLifeTests : GameWorld
{
    // One move of a player in a hurry.
    void Move(Core::Player& player)
    {
        GridView& board = *Find<GridView>();
        Core::Command move = player.Next(board.Owner().In().Get<Core::LevelModel>());
        // A swap needs both cells; any other command is played as a click on From alone.
        move.What == Core::Command::Kind::Swap ? board.Swap(move.From, move.To) : board.Click(move.From);
    }
};

TEST_F(LevelLifeTests, EveryLevelOpensAndLeavesNothingBehind)
{
    OpenMenu();
    OpenLevel(1);
    OpenMenu();
    // The baseline is taken after one level was opened and left, so whatever a first visit sets up
    // for good is already counted and does not look like a leak.
    const size_t waits = Running->Loop().Waiting(), objects = Objects();
    for (int level = 1; level <= Get<LevelsData>().LevelCount(); ++level)
    {
        SCOPED_TRACE(level);
        GridView& board = OpenLevel(level);
        EXPECT_GT(board.GetRemainingMove(), 0);
        OpenMenu();
        EXPECT_EQ(Find<GridView>(), nullptr);
        EXPECT_EQ(Running->Loop().Waiting(), waits);
        EXPECT_EQ(Objects(), objects);
        // An assertion, not an expectation: one broken level ends the loop instead of repeating
        // its errors for the rest.
        ASSERT_EQ(Errors(), "");
    }
}

// Whatever moves, the level may be left or begun anew at any moment.
TEST_F(LevelLifeTests, EndsInTheMiddleOfACascade)
{
    OpenMenu();
    OpenLevel(1);
    OpenMenu();
    const size_t waits = Running->Loop().Waiting(), objects = Objects();
    // The same number spaces all the moves of a pass. With 1 the second move comes a single step
    // after the first, with 70 much later, so the board is left at different stages of its
    // cascades.
    for (int frames : {1, 7, 20, 33, 48, 70})
    {
        SCOPED_TRACE(frames);
        GridView* board = &OpenLevel(8, frames);
        Core::Player player(Core::Player::Style::Hint, board->Owner().In().Get<Core::BoardAssets>(), frames);
        Move(player);
        Step(frames);
        Move(player);
        Step(frames);
        board = &OpenLevel(8, frames);  // again, with a new board
        // A full move count shows that the moves spent on the board before were not carried over.
        EXPECT_EQ(board->GetRemainingMove(), board->Services().LevelData.MoveCount());
        Move(player);
        Step(frames);
        board->Replay().Forget();  // the same board from the start
        // The replay runs on while the game steps, so the next move has to wait until the board is
        // set up again.
        ASSERT_TRUE(StepUntil([&] { return board->Inited(); }));
        Move(player);
        Step(frames);
        OpenMenu();
        // Gives what was still moving time to end before the counts are compared.
        Step(120);
        EXPECT_EQ(Running->Loop().Waiting(), waits);
        EXPECT_EQ(Objects(), objects);
        EXPECT_EQ(Running->Loop().TimeScale(), 1);
    }
    EXPECT_EQ(Errors(), "");
}

TEST_F(LevelLifeTests, ALevelThatIsLeftWhileItIsPausedTakesOnlyItsOwnPauseAlong)
{
    OpenMenu();
    OpenLevel(1);
    auto& focus = Get<Topic<FocusChanged>>();
    // Losing the focus pauses the level, which stops the clock.
    focus.Publish({false});
    EXPECT_EQ(Running->Loop().TimeScale(), 0);
    {
        // Two pauses now hold the clock. Leaving may release the one of the level, but the scale
        // has to stay 0 until this one ends with the block.
        const Pause another(Running->Loop());
        const Task<> leaving = Get<VelmoraScenes>().LoadMenu(false);
        EXPECT_EQ(Running->Loop().TimeScale(), 0);
    }
    // No step lies between the end of the block and this check, so the level's own pause must be
    // gone by now too.
    EXPECT_EQ(Running->Loop().TimeScale(), 1);
    // The level that paused on the lost focus is gone, so the returning focus must not change the
    // clock again.
    focus.Publish({true});
    EXPECT_EQ(Running->Loop().TimeScale(), 1);
}

TEST_F(LevelLifeTests, ChoosesTheLevelThatWasReached)
{
    OpenMenu();
    OpenLevel(1);
    auto& current = Get<CurrentLevel>();
    Scope& scene = Find<GridView>()->Owner().In();
    auto& levels = scene.Get<LevelsCollection>();
    auto& data = Get<LevelsData>();
    // Assertions, because the loop below uses one index for both lists.
    ASSERT_EQ(levels.LevelCount(), data.LevelCount());
    ASSERT_EQ(levels.TutorialLevelCount(), data.TutorialLevelCount);
    for (int i = 0; i < levels.LevelCount(); ++i)
        EXPECT_EQ(int(levels.GetLevel(Get<Assets>(), i).Difficulty), int(data.GetDifficulty(i)))
            << "level " << i + 1 << " is announced wrongly";

    // Levels count from zero here, so 6 is the one that the message above would call level 7.
    current.Level = 6;
    EXPECT_EQ(ChooseLevel(scene, current).MoveCount(), levels.GetLevel(Get<Assets>(), 6).MoveCount());
    EXPECT_EQ(current.LevelType, LevelType::Normal);
    EXPECT_EQ(current.AnalyticLevelId, 6);

    // Past the last one the stages come round again, harder each time.
    const int stages = levels.ChampLevelCount();
    // One past the last index, which is where the champion stages begin.
    current.Level = data.LevelCount();
    for (int crowns : {0, 1, stages, 2 * stages + 1, 50 * stages})
    {
        Get<UserWallet>().Set("Crown", crowns);
        // The remainder picks the stage and the quotient counts the full rounds. With several
        // stages, 2 * stages + 1 crowns give stage 1 after two rounds, so full - 2 - 3 moves.
        // After 50 rounds it would be full - 53, and the floor of 7 holds unless full is above 60.
        int full = levels.GetChampLevel(Get<Assets>(), crowns % stages).MoveCount();
        EXPECT_EQ(ChooseLevel(scene, current).MoveCount(), std::max(7, full - crowns / stages - 3)) << crowns;
        EXPECT_EQ(current.LevelType, LevelType::Champion);
        EXPECT_EQ(current.AnalyticLevelId, crowns % stages);
    }
}

// Else a piece that arrives meanwhile would lie beside its cell for good.
TEST_F(LevelLifeTests, ABlastShakesTheCameraAndNotTheBoard)
{
    GridView& board = OpenLevel(1);
    const Vector3 place = board.GetWorldPosition({2, 2}, Core::PieceLayer::Middleground);
    const Vector2 pixel = Get<Screen>().Main()->ToScreen(place);
    board.Owner().In().Get<PeriodicShake>().PlayShake({.Delay = 0});
    Step(5);
    // The world position must be exactly equal, while the same point has to move by more than one
    // unit on the screen.
    EXPECT_EQ(board.GetWorldPosition({2, 2}, Core::PieceLayer::Middleground), place);
    EXPECT_GT((Get<Screen>().Main()->ToScreen(place) - pixel).Length(), 1);
}

TEST_F(LevelLifeTests, TheBirdBringsItsGifts)
{
    Get<CurrentLevel>().SeabirdBoosters = {"Rocket", "Bomb", "Disco"};
    GridView& board = OpenLevel(1);
    int boosters = 0;
    // The sum adds 1 for a booster and 0 for an empty cell or another piece. Exactly 3 also means
    // that this level brings no boosters of its own.
    for (const auto& cell : board.GetCells())
        boosters += cell->Middle() && cell->Middle()->Type() == Core::PieceType::Booster;
    EXPECT_EQ(boosters, 3);
    EXPECT_TRUE(Find<GameplayCoreInstaller>()->Owner().Child("Interface/Seabird/Gifts3")->IsActiveSelf());
    EXPECT_EQ(Errors(), "");
}

TEST_F(LevelLifeTests, TellsTheGoalsOnceBoostersHaveTakenShape)
{
    Get<CurrentLevel>().Boosters = {"Rocket", "Bomb", "Disco"};
    GridView& board = OpenLevel(27);
    EXPECT_TRUE(board.BoostersTakeShape());
    EXPECT_EQ(Find<LevelTargetPopUp>(), nullptr);
    // The goals may not show while the boosters still take shape, so the first step on which the
    // pop-up is found must also find that finished.
    ASSERT_TRUE(StepUntil([&] { return Find<LevelTargetPopUp>() != nullptr; }));
    EXPECT_FALSE(board.BoostersTakeShape());
}

// A level that cannot be opened leads back to the menu, not into an overlay for ever.
TEST_F(LevelLifeTests, ComesBackFromALevelThatIsMissing)
{
    OpenMenu();
    auto overlay = Get<LoadingPanel>().Activate(LoadingType::ToLevel);
    // The overlay is fully up before the load begins, so its absence at the end shows that the
    // failed load took it down.
    EXPECT_TRUE(StepUntil([&] { return !overlay.IsPending(); }));
    Get<CurrentLevel>().TutorialLevel = -1;
    Task<> opening = Get<VelmoraScenes>().LoadGame();
    EXPECT_TRUE(StepUntil([&] { return !opening.IsPending(); }));
    EXPECT_EQ(opening.Status(), TaskStatus::Failed);
    Step(120);
    EXPECT_FALSE(Get<LoadingPanel>().IsActive());
    EXPECT_TRUE(Find<MainMenuParent>()->IsActive());
    // With -1 left in place the next opening would fail as well. A normal level then shows that
    // loading still works after the failure.
    Get<CurrentLevel>().TutorialLevel = 0;
    OpenLevel(1);
}

TEST_F(LevelLifeTests, AHardStartKeepsTheLevelThatStands)
{
    const Ref<GridView> board = OpenLevel(1);
    // Starts the game a second time on a standing level; the board found afterwards must be the
    // same object.
    Find<GameplayCoreInstaller>()->StartGame();
    Step(10);
    EXPECT_EQ(Find<GridView>(), board.Get());
    EXPECT_EQ(Errors(), "");
}
