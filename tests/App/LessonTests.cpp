/*
 * Opens levels in a running game and checks when lessons, hints and the character appear, what
 * they let through and what ends them. The tests move time on themselves with Step and StepUntil,
 * so waits are counted in frames of the game and not in real time. Swipe goes through the pointer
 * and meets whatever blocks a finger, while PlayHint hands its move straight to the board. In
 * looks things up in the scope of the open board, so a level must be open before the helpers are
 * used.
 */
#include "App/FollowLessons.h"
#include "App/GameWorld.h"
#include "Common/Text/DynamicTexts.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Gameplay/UI/Character/CharacterManager.h"
#include "Gameplay/UI/Hints/HintManager.h"
#include "Gameplay/UI/PowerUps/PowerUpPanel.h"

// What helps the player in a level: lessons, hints and the character.
struct LessonTests : GameWorld
{
    GridView& Board() { return *Find<GridView>(); }
    template <class T> T& In() { return Board().Owner().In().Get<T>(); }
    // Counts moves only as long as none were added: LeaveMoves changes what remains without a move
    // being made.
    int MovesMade() { return In<Core::LevelData>().MoveCount() - Board().GetRemainingMove(); }
    // Sixty frames make a second and fractions of a frame are dropped: 1.5 gives 90 frames.
    void Seconds(double seconds) { Step(int(seconds * 60)); }
    void Rest()
    {
        // These frames give an input time to set the board moving; without them the wait could end
        // before the move has begun.
        Step(4);
        EXPECT_TRUE(StepUntil([&] { return !Board().Moving; }));
        Step(2);
    }
    void OpenWarmUp(int number, int seed = 1)
    {
        // Warm-up 3 opens with 2 lessons done, so the number counts from one.
        OpenWithLessons(1, number - 1, seed);
        Step(20);
    }
    // Equal cells make a tap, as the pointer is released where it was pressed.
    void Swipe(Vector2Int from, Vector2Int to)
    {
        auto pixelOf = [&](Vector2Int cell) {
            return Get<Screen>().Main()->ToScreen(Board().GetWorldPosition(cell, Core::PieceLayer::Middleground));
        };
        Get<Pointer>().Press(pixelOf(from));
        Step(2);
        Get<Pointer>().MoveTo(pixelOf(to));
        Step(2);
        Get<Pointer>().Release();
        Rest();
    }
    void Obey()
    {
        const Task<> following = FollowLessons(Board().Owner().In(), {});
        EXPECT_TRUE(StepUntil([&] { return !following.IsPending(); }, 60));
        // A task that failed is no longer pending either, so the end of the wait alone proves
        // nothing.
        EXPECT_EQ(following.Status(), TaskStatus::Succeeded);
    }
    void PlayHint()
    {
        std::vector<Core::HintCoordinate> hints;
        In<Core::GridController>().GetHint(hints);
        ASSERT_FALSE(hints.empty());
        Board().Swap(hints.front().PieceToMove, HintChooser::FindHintMoveIndex(hints.front()));
        Rest();
    }
    // Adds the difference, which may be negative: with 20 moves left and 5 wanted it adds -15.
    void LeaveMoves(int count) { In<Core::GridController>().AddAdditionalMove(count - Board().GetRemainingMove()); }
};

TEST_F(LessonTests, AForcedStepLetsOnlyItsMoveThroughAndComesAgainOnReplay)
{
    OpenWarmUp(1);
    for (int attempt : {1, 2})
    {
        SCOPED_TRACE(attempt);
        // Well past the four seconds after which a hint would come, so it is the lesson that holds
        // it back.
        Seconds(10);
        EXPECT_FALSE(In<HintManager>().Hint());
        Swipe({0, 2}, {0, 3});  // a match, but in the dark
        Swipe({1, 3}, {1, 2});  // lit, but not to be touched
        Swipe({3, 2}, {4, 2});  // the right piece, the wrong way
        Get<Pointer>().PressBack();
        Step(20);
        // None of the three swipes nor the back key may have counted as a move.
        EXPECT_EQ(Board().DebugMoveNum(), 0);
        ASSERT_TRUE(In<TutorialManager>().IsTutorialActive());

        Swipe({3, 2}, {3, 2});  // a tap uses no move
        ASSERT_TRUE(In<TutorialManager>().IsTutorialActive());
        Swipe({3, 2}, {3, 3});
        EXPECT_EQ(MovesMade(), 1);
        EXPECT_FALSE(In<TutorialManager>().IsTutorialActive());

        // Six seconds lie inside the time in which a hint is seen, from the fourth to the tenth.
        // In the first attempt the explanation of the goals keeps it away; in the second nothing
        // does.
        Seconds(6);
        EXPECT_EQ(In<PowerUpTutorialManager>().IsShowing(), attempt == 1) << "the goals are explained once";
        EXPECT_EQ(bool(In<HintManager>().Hint()), attempt == 2);
        Obey();
        Wait(Board().Replay());
        Step(20);
    }
    OpenMenu();
    Seconds(1);
    EXPECT_FALSE(Find<TutorialHighlight>() || Find<TutorialMessage>() || Find<TutorialHand>());
    EXPECT_FALSE(Get<LoadingPanel>().IsRCBlocked());
    EXPECT_EQ(Errors(), "");
}

// New pieces fall by chance, and a forced step that cannot be done would hold a new player for ever.
TEST_F(LessonTests, EveryWarmUpCanBeFollowedWhateverFalls)
{
    for (int number = 1; number <= Get<LevelsData>().TutorialLevelCount; ++number)
        for (int seed = 1; seed <= 6; ++seed)
        {
            SCOPED_TRACE(Format("warm-up {0}, seed {1}", number, seed));
            OpenWarmUp(number, seed);
            for (const Core::LevelTutorial& step : In<Core::LevelData>().LevelTutorials)
                EXPECT_NE(Get<DynamicTexts>().GetText(step.TextKey), "");
            Obey();
            // Each step asks for one move, so a warm-up with three steps must end with exactly
            // three moves made.
            EXPECT_EQ(size_t(MovesMade()), In<Core::LevelData>().LevelTutorials.size());
        }
    EXPECT_EQ(Errors(), "");
}

TEST_F(LessonTests, AStepThatEndsWithoutAMoveLeavesTheBoardOpen)
{
    OpenWarmUp(3);
    // A copy, so that making the step optional does not change the lesson of the open level.
    Core::LevelTutorial optional = *In<TutorialManager>().ActiveTutorial();
    optional.IsForced = false;
    const Task<> shown = In<TutorialManager>().ShowTutorial(optional);
    Step(2);
    Swipe({3, 5}, {3, 5});  // the step of the next move must not be reserved by this
    EXPECT_FALSE(shown.IsPending());
    EXPECT_FALSE(In<TutorialManager>().ReservedTutorial() || Get<LoadingPanel>().IsRCBlocked());

    EXPECT_FALSE(In<TutorialManager>().ShowTutorial({}).IsPending()) << "it shows nothing that could be closed";
}

TEST_F(LessonTests, EachPowerUpIsTaughtUsedAndSpentOnce)
{
    const int warmUps = Get<LevelsData>().TutorialLevelCount;
    for (auto [level, id] :
        {std::pair{9, "ExplodeCellPowerUp"}, {13, "RowPowerUp"}, {18, "ColumnPowerUp"}, {22, "ShufflePowerUp"}})
    {
        SCOPED_TRACE(id);
        constexpr int owned = 3;  // as given at the win that unlocks it
        Get<IBankApi>().Source(BankItemsDTO({id, owned})).Forget();
        Step(2);
        // All warm-ups count as done, which leaves the lesson of the power-up as the one to be
        // shown.
        OpenWithLessons(level, warmUps);
        Seconds(8);
        EXPECT_TRUE(In<PowerUpTutorialManager>().IsShowing());
        EXPECT_FALSE(In<HintManager>().Hint());
        Obey();
        // Three owned and one used in the lesson leave two. The use costs no move, and the
        // ordinary move after it must not spend another.
        EXPECT_EQ(Get<UserWallet>()[id], owned - 1);
        EXPECT_EQ(MovesMade(), 0);
        PlayHint();
        EXPECT_EQ(Get<UserWallet>()[id], owned - 1);

        Get<UserWallet>().Set(id, 0);
        OpenWithLessons(level, warmUps);
        Seconds(3);
        EXPECT_FALSE(Find<TutorialHighlight>()) << "the player has none to try";
    }
    EXPECT_EQ(Errors(), "");
}

TEST_F(LessonTests, AHintComesAfterFourSecondsPlaysThriceAndYieldsToAMove)
{
    OpenLevel(2);
    auto& hints = In<HintManager>();
    // Measured on the clock of the game's loop. A wait that times out is not reported here but
    // shows up as a wrong duration below.
    auto secondsUntil = [&](bool isSeen) {
        const double begun = Running->Project().Loop().Time();
        StepUntil([&] { return bool(hints.Hint()) == isSeen; });
        return Running->Project().Loop().Time() - begun;
    };
    EXPECT_NEAR(secondsUntil(true), 4, 0.2);
    // The hint stays for six seconds, then the wait of four seconds starts over. The tolerance of
    // 0.2 is twelve frames.
    EXPECT_NEAR(secondsUntil(false), 6, 0.2);
    EXPECT_NEAR(secondsUntil(true), 4, 0.2);

    Step(8);  // the piece is being pushed
    // Copied, because the hint is gone after the click while its cell is still needed.
    const Vector2Int from = hints.Hint()->PieceToMove;
    const PieceViewHandle pushed = Board().GetCell(from)->Middle();
    const Vector2 home = Board().GetWorldPosition(from, Core::PieceLayer::Middleground);
    EXPECT_NE(Vector2(pushed->Owner().Position()), home);
    Board().Click({0, 3});
    Rest();
    EXPECT_FALSE(hints.Hint());
    // Stopping a hint halfway must put the piece back exactly, or it would stay beside its cell.
    EXPECT_EQ(Vector2(pushed->Owner().Position()), home);

    secondsUntil(true);
    Swipe(hints.Hint()->PieceToMove, HintChooser::FindHintMoveIndex(*hints.Hint()));
    EXPECT_EQ(MovesMade(), 1);

    Get<PlayerPrefsPro>().SetInt("HintStatus", 0);
    OpenLevel(2);
    EXPECT_FALSE(StepUntil([&] { return In<HintManager>().Hint() != nullptr; }, 10));
    EXPECT_EQ(Errors(), "");
}

TEST_F(LessonTests, TheCharacterIgnoresWhatDoesNotSuitItsMood)
{
    using enum CharacterAnimation;
    OpenLevel(20);
    auto& bird = In<CharacterManager>();
    // The state is read right after the request without waiting for the animation, so a refused
    // request shows as the old state.
    auto after = [&](CharacterAnimation request) {
        bird.SetAnimState(request).Forget();
        return bird.AnimState();
    };
    EXPECT_EQ(bird.AnimState(), CharacterAnimation::Start);
    EXPECT_EQ(after(BombRocket), BombRocket);
    EXPECT_EQ(after(DiscoDisco), BombRocket);

    // The first move leaves 4 and the bird stays calm; the second leaves 3 and makes it nervous.
    LeaveMoves(5);
    PlayHint();
    EXPECT_FALSE(bird.IsNervous());
    PlayHint();
    Seconds(1);
    EXPECT_EQ(after(Happy), NervousIdle);
    EXPECT_EQ(after(BombBomb), BombBomb);

    // This one replaces the running BombBomb and then holds out against ConsumeMove until 1.5
    // seconds have passed.
    EXPECT_EQ(after(SupperHappy), SupperHappy);
    EXPECT_EQ(after(ConsumeMove), SupperHappy);
    Seconds(1.5);
    EXPECT_EQ(after(ConsumeMove), ConsumeMove);

    OpenLevel(21);  // a bonus level
    LeaveMoves(3);
    PlayHint();
    EXPECT_FALSE(bird.IsNervous());

    // The values come from the name table of the enum, so an animation added there is tried
    // without a change here.
    for (const NameTable::Entry& state : NamesOf(Idle).Entries())  // each has its row and its clips
    {
        if (state.Value == 0) continue;
        Seconds(1.7);
        EXPECT_EQ(after(CharacterAnimation(state.Value)), CharacterAnimation(state.Value));
        after(Idle);
    }
    EXPECT_EQ(Errors(), "");
}
