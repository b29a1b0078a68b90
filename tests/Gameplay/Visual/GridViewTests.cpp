#include "Gameplay/BoardWorld.h"
#include "Gameplay/Core/HintCoordinate.h"
#include "Gameplay/Visual/GridViewExtensions.h"

using namespace Core;

namespace
{
// Shows nothing of any change, and takes its time.
struct Idler : AnimationHandler
{
    Idler(ChangeType type, double seconds) : _type(type), _seconds(seconds) {}
    ChangeType Type() const override { return _type; }
    Task<> Play(GridView& grid, ChangePointer change) override
    {
        if (change->Status != PlayStatus::NotPlayed) co_return;
        change->SetPending();
        std::optional playing(change->MarkPlaying());
        Played.push_back(change->Name());
        if (IsStuck) co_await WaitWhile([] { return true; }, grid.Life());
        for (double left = _seconds; left > 0; left -= 0.5)
        {
            SetAnimationChanged(grid, 0.5);
            co_await Delay(0.5, grid.Life());
        }
        playing.reset();
        co_await PlayInParallel(grid, change->SubChanges());
    }
    static inline std::vector<std::string> Played;
    static inline bool IsStuck = false;

private:
    ChangeType _type;
    double _seconds;
};

struct Reports : IViewProgressionData
{
    int Histories = 0;
    void SendHistory(int, const std::string&, const std::string&, int, int) override { ++Histories; }
};

struct GridViewTests : BoardWorld
{
    int Faults = 0;
    Reports Progress;

    // A board whose changes are not shown at all.
    GridView& OpenIdle(double seconds = 0, const std::string& level = "1")
    {
        Idler::Played.clear();
        Idler::IsStuck = false;
        GridView& grid = Open(level, 1, [&](Scope& scope) {
            scope.Provide<IViewProgressionData>(Progress);
            for (ChangeType type : {ChangeType::ValidMove, ChangeType::Match, ChangeType::Fill, ChangeType::Destroy,
                     ChangeType::Damage, ChangeType::Merge, ChangeType::Launch, ChangeType::MatchFailed,
                     ChangeType::MoveFailed, ChangeType::Nothing, ChangeType::PreLaunch, ChangeType::Shuffle})
                scope.Add<Idler, AnimationHandler>(type, seconds);
        });
        grid.AnimationFault.Subscribe(grid.Life(), [this](const AnimationFaulted&) { ++Faults; });
        Log.Lines.clear();
        return grid;
    }

    void SwapHint(GridView& grid)
    {
        std::vector<HintCoordinate> hints;
        grid.Services().GridManager.GetHint(hints);
        ASSERT_FALSE(hints.empty());
        const HintCoordinate& hint = hints.front();
        grid.Swap(
            hint.PieceToMove, hint.Type == HintType::MatchPiece ? hint.Coordinates.back() : hint.Coordinates.front());
    }

    int CountErrors(std::string_view beginning)
    {
        return int(std::count_if(Log.Lines.begin(), Log.Lines.end(),
            [&](const LogLine& line) { return line.Level == LogLevel::Error && line.Text.starts_with(beginning); }));
    }
};
}  // namespace

TEST_F(GridViewTests, EveryLevelOpensAsTheModelHasIt)
{
    for (const std::string& address : Project->Get<Assets>().In("levels"))
    {
        SCOPED_TRACE(address);
        GridView& grid = Open(address.substr(address.rfind('/') + 1));
        EXPECT_TRUE(grid.Inited());
        ExpectLikeModel();
        EXPECT_EQ(Log.Faults(), "");
        Log.Lines.clear();
    }
}

TEST_F(GridViewTests, MakesAWrongBoardAnewAndSaysSoOnce)
{
    GridView& grid = OpenIdle();
    SwapHint(grid);
    EXPECT_TRUE(StepUntil([&] { return grid.DebugMoveNum() == 1 && !grid.Moving; }));
    EXPECT_EQ(grid.Rebuilds(), 1);
    EXPECT_EQ(Faults, 1);
    EXPECT_EQ(CountErrors("Failed to show tree. Check on cell ("), 1);
    ExpectLikeModel();
}

TEST_F(GridViewTests, CancelsWhatIsStuckAndReportsItOnce)
{
    GridView& grid = OpenIdle();
    Idler::IsStuck = true;
    SwapHint(grid);
    double begun = Loop.Time();
    EXPECT_TRUE(StepUntil([&] { return grid.DebugMoveNum() == 1 && !grid.Moving; }));
    EXPECT_NEAR(Loop.Time() - begun, 1, 0.1);
    EXPECT_EQ(Progress.Histories, 1);
    EXPECT_EQ(Faults, 0);  // a forced cancel explains itself
    ExpectLikeModel();
}

TEST_F(GridViewTests, TakesMovesAtAnyTimeOneAFrame)
{
    GridView& grid = OpenIdle(1);
    std::vector<int> moves;
    Level->Get<Topic<BeforeMovePlay>>().Subscribe(
        grid.Life(), [&](const BeforeMovePlay& move) { moves.push_back(move.MoveCount()); });
    int left = grid.GetRemainingMove();
    SwapHint(grid);
    Step();
    EXPECT_EQ(grid.PlayingTree().size(), 1u);
    SwapHint(grid);
    grid.Swap({0, 0}, {0, 0});
    Step();
    EXPECT_EQ(grid.PlayingTree().size(), 2u);
    EXPECT_EQ(grid.DebugMoveNum(), 2);
    Step();
    EXPECT_EQ(grid.DebugMoveNum(), 3);
    EXPECT_EQ(moves.at(0), left - 1);
    EXPECT_TRUE(StepUntil([&] { return !grid.Moving; }));
    EXPECT_EQ(grid.Rebuilds(), 1);  // after the last of them
    ExpectLikeModel();
}
