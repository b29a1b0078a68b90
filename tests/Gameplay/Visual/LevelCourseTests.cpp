#include "Board/Matching/HintCoordinate.h"
#include "Gameplay/BoardWorld.h"

using namespace Core;

namespace
{
struct Panel : ILoadingPanel
{
    bool IsActive() const override { return false; }
    void ActivateRCBlock() override {}
    void DeactivateRCBlock() override {}
};

// A level from its start boosters to the end.
struct LevelCourseTests : BoardWorld
{
    ::CurrentLevel Current;
    Panel Loading;
    LevelData Data = *Project->Get<Assets>().Load<LevelData>("levels/2");
    int Seed = 3;

    GridView& Start()
    {
        return Open(Data, Seed, [&](Scope& level) {
            level.Provide(Current);
            level.Provide<ILoadingPanel>(Loading);
        });
    }

    void SwapHint()
    {
        std::vector<HintCoordinate> hints;
        Grid->Services().GridController.GetHint(hints);
        ASSERT_FALSE(hints.empty());
        const HintCoordinate& hint = hints.front();
        Grid->Swap(
            hint.PieceToMove, hint.Type == HintType::MatchPiece ? hint.Coordinates.back() : hint.Coordinates.front());
    }
    void Win()
    {
        Data.Goals = {{.Id = PieceId::Red, .Count = 1}, {.Id = PieceId::Blue, .Count = 1}};
        Start();
        for (int i = 0; i < 10 && !Grid->IsGameEnded(); ++i)
        {
            SwapHint();
            Step(2);
        }
        ASSERT_TRUE(Grid->IsGameEnded());
    }
    int CountBoosters() const
    {
        auto isBooster = [](const auto& cell) {
            return cell->Middle() && cell->Middle()->Type() == PieceType::Booster;
        };
        return int(std::ranges::count_if(Grid->GetCells(), isBooster));
    }
    bool Rest()
    {
        return StepUntil([&] { return !Grid->Moving; }, 60);
    }
    void ExpectNoFault()
    {
        ExpectLikeModel();
        EXPECT_EQ(Grid->Rebuilds(), 0);
        for (const LogLine& line : Log.Lines) EXPECT_NE(line.Level, LogLevel::Error) << line.Text;
    }
};
}  // namespace

TEST_F(LevelCourseTests, StartBoostersAreThereBeforeTheFirstMove)
{
    Current.Boosters = {"Bomb", "Rocket", "Disco"};
    Current.SeabirdBoosters = {"Propeller", "rocket"};  // the last is nothing
    std::vector<int> seabirds;
    AddLevelTopics(*Project);
    Project->Get<Topic<PlaySeabirdAnim>>().Subscribe(
        {}, [&](const PlaySeabirdAnim& anim) { seabirds.push_back(anim.Index); });
    Start();
    EXPECT_EQ(CountBoosters(), 4);
    EXPECT_EQ(seabirds, std::vector{1});
    EXPECT_FALSE(Loading.IsRCBlocked());
    std::erase_if(Log.Lines, [](const LogLine& line) { return line.Text == "Booster at start cant be PieceId.None"; });
    ExpectNoFault();
}

TEST_F(LevelCourseTests, SomeLevelsGiveThemAfterTheFirstMove)
{
    Data.BoosterOnSecondMove = true;
    Current.Boosters = {"Disco", "Disco", "Disco"};
    Start();
    EXPECT_EQ(CountBoosters(), 0);
    SwapHint();
    Step(2);
    EXPECT_TRUE(Loading.IsRCBlocked());  // no second move before they are there
    ASSERT_TRUE(StepUntil([&] { return !Loading.IsRCBlocked(); }));
    ASSERT_TRUE(Rest());
    EXPECT_GE(CountBoosters(), 3);
    SwapHint();
    Step(2);
    EXPECT_FALSE(Loading.IsRCBlocked());
    ASSERT_TRUE(Rest());
    ExpectNoFault();
}

TEST_F(LevelCourseTests, ALevelWonByItsFirstMoveGivesNone)
{
    Data.BoosterOnSecondMove = true;
    Current.Boosters = {"Disco", "Disco", "Disco"};
    Win();
    ASSERT_TRUE(Rest());
    Step(120);
    EXPECT_LT(CountBoosters(), 3);
    EXPECT_FALSE(Loading.IsRCBlocked());
    ExpectNoFault();
}

TEST_F(LevelCourseTests, ALevelBeginsAnewInTheMiddleOfAMove)
{
    Start();
    for (int frames : {5, 10, 30, 60})
    {
        if (frames == 10) Grid->PowerUp(PowerUpType::Shuffle);
        else SwapHint();
        Step(frames);
        Grid->Replay().Forget();
        EXPECT_FALSE(Grid->Inited());
        ASSERT_TRUE(StepUntil([&] { return Grid->Inited(); }));
        EXPECT_EQ(Grid->GetRemainingMove(), Data.MoveCount());
        ExpectNoFault();
        SwapHint();
        Step(120);  // nothing goes on from before
        ASSERT_TRUE(Rest());
        ExpectNoFault();
    }
}

// The move that was cut short must not bring back its own board, nor its number of coins.
TEST_F(LevelCourseTests, WhoSkipsTheFireworksSeesTheirEnd)
{
    Win();
    Grid->PlayOutWin();
    Grid->ForceCancelAllAnimations();
    auto end = Grid->LaunchRemainingBoosters(true);
    ASSERT_FALSE(end.IsPending());
    ExpectLikeModel();
    ASSERT_TRUE(Rest());
    ExpectLikeModel();
}

TEST_F(LevelCourseTests, FireworksThatAreSkippedEndWhileTheirRocketsStillFly)
{
    Win();
    ASSERT_TRUE(Rest());
    Grid->PlayOutWin();
    while (Grid->GetRemainingMove() > 0) Grid->ConsumeRemainingMoves(false).Forget();
    ASSERT_TRUE(Rest());
    auto end = Grid->LaunchRemainingBoosters(false);
    Step(30);
    ASSERT_TRUE(end.IsPending());
    Grid->ForceCancelAllAnimations();
    Step(2);
    ASSERT_FALSE(end.IsPending());
    ExpectLikeModel();
    ASSERT_TRUE(Rest());
    ExpectLikeModel();
}

TEST_F(LevelCourseTests, AWonLevelEndsInFireworks)
{
    Win();
    ASSERT_TRUE(Rest());
    const int left = Grid->GetRemainingMove();
    EXPECT_GT(Grid->PlayOutWin(), 0);
    EXPECT_EQ(Grid->GetRemainingMove(), left) << "nothing of it has been shown";
    for (int i = 0; i < 5; ++i)
    {
        Grid->ConsumeRemainingMoves(false).Forget();
        Step(12);
    }
    ASSERT_TRUE(Rest());
    EXPECT_EQ(Grid->GetRemainingMove(), left - 5);
    EXPECT_GE(CountBoosters(), 5);  // each is there, however quickly they came
    EXPECT_EQ(Grid->Rebuilds(), 0);

    while (Grid->GetRemainingMove() > 0) Grid->ConsumeRemainingMoves(false).Forget();
    auto end = Grid->LaunchRemainingBoosters(false);
    ASSERT_TRUE(StepUntil([&] { return !end.IsPending(); }, 60));
    EXPECT_EQ(end.Status(), TaskStatus::Succeeded);
    EXPECT_EQ(CountBoosters(), 0);
    ExpectNoFault();
}

// The falls leave new boosters. When these went off at once, whole columns hung empty until the last cascade elsewhere.
TEST_F(LevelCourseTests, NoCellStaysEmptyDuringTheFireworks)
{
    Data = *Project->Get<Assets>().Load<LevelData>("levels/3");
    Data.SetMoveCount(5);
    Seed = 19;
    Win();
    ASSERT_TRUE(Rest());
    Grid->PlayOutWin();
    while (Grid->GetRemainingMove() > 0) Grid->ConsumeRemainingMoves(false).Forget();
    ASSERT_TRUE(Rest());

    std::map<const CellView*, int> emptyFrames;
    int longest = 0;
    auto end = Grid->LaunchRemainingBoosters(false);
    ASSERT_TRUE(StepUntil(
        [&] {
            for (const auto& cell : Grid->GetCells())
            {
                int& frames = emptyFrames[cell.get()];
                frames = cell->IsNull || cell->Middle() ? 0 : frames + 1;
                longest = std::max(longest, frames);
            }
            return !end.IsPending();
        },
        60));
    EXPECT_GT(longest, 30) << "nothing went off";
    EXPECT_LT(longest, 120);
    ExpectNoFault();
}
