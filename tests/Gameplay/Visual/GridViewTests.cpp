#include "Board/Matching/HintCoordinate.h"
#include "Gameplay/BoardWorld.h"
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
        grid.Services().GridController.GetHint(hints);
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
    for (const char* level : {"1", "15", "48"})  // the last two with boxes and bulbs that change, and with droppers
    {
        SCOPED_TRACE(level);
        Faults = 0;
        GridView& grid = OpenIdle(0, level);
        SwapHint(grid);
        EXPECT_TRUE(StepUntil([&] { return grid.DebugMoveNum() == 1 && !grid.Moving; }));
        EXPECT_EQ(grid.Rebuilds(), 1);
        EXPECT_EQ(Faults, 1);
        EXPECT_EQ(CountErrors("Failed to show tree. Check on cell ("), 1);
        ExpectLikeModel();
    }
}

// Else a finger on it would move the shelf.
TEST_F(GridViewTests, WhatFillsAGapInAShelfDoesNotBelongToItOnABoardMadeAnew)
{
    GridView& grid = OpenIdle(0, "42");
    constexpr Vector2Int Gap{7, 8};
    ASSERT_TRUE(grid.GetCell(Gap)->Middle()->Root);
    grid.PowerUp(PowerUpType::ExplodeCell);
    grid.Click(Gap);
    EXPECT_TRUE(StepUntil([&] { return grid.DebugMoveNum() == 1 && !grid.Moving; }));
    EXPECT_EQ(grid.Rebuilds(), 1);
    EXPECT_FALSE(grid.GetCell(Gap)->Middle()->Root);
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

TEST_F(GridViewTests, APowerUpWaitsForATap)
{
    GridView& grid = OpenIdle();
    grid.PowerUp(PowerUpType::Row);
    Step(2);
    EXPECT_EQ(grid.DebugMoveNum(), 0);
    SwapHint(grid);
    Step();
    EXPECT_TRUE(grid.HasPowerUp());
    grid.Click({3, 3});
    Step();
    EXPECT_FALSE(grid.HasPowerUp());
    EXPECT_EQ(grid.PlayingTree().back()->Type, ChangeType::PowerUp);
}

// What comes in from above or below a dropper is hidden there, however high a column begins, and in a gap further down.
TEST_F(GridViewTests, EdgesAndMasksFollowTheCells)
{
    LevelData level(5, 6);
    for (size_t x = 0; x < 3; ++x) level.GridInit[x][0] = {};
    for (size_t x = 1; x < 4; ++x) level.GridInit[x][4].Middle = GridCellType::DroppingCell;
    level.GridInit[4][3].Middle = GridCellType::DroppingCell;
    level.GridInit[4][4] = {};
    level.GridInit[0][3] = {};
    GridView& grid = Open(level);

    SceneObject& edge = *grid.Owner().Child("Grid-Border");
    auto at = [&](Vector2Int vertex) {
        std::string pieces;
        Vector3 place = grid.GetWorldPosition(vertex, PieceLayer::Background);
        for (SceneObject* piece : edge.Children())
            if (Vector2(piece->Position() - place).Length() < 0.01f) pieces += piece->Name + " ";
        return pieces;
    };
    EXPECT_EQ(at({0, 0}), "");
    EXPECT_EQ(at({0, 1}), "UpBorder LeftBorder DownRightCorner ");
    EXPECT_EQ(at({1, 1}), "UpBorder UpHorizontalBridge ");
    EXPECT_EQ(at({3, 0}), "UpBorder LeftBorder DownRightCorner ");
    EXPECT_EQ(at({3, 1}), "UpLeftReverseCorner ");
    EXPECT_EQ(at({4, 2}), "DownBorder RightBorder ");
    EXPECT_EQ(at({5, 0}), "DownLeftCorner ");
    EXPECT_EQ(at({5, 6}), "UpLeftCorner ");

    SceneObject& masked = *grid.Owner().Child("Grid-Background");
    for (auto [name, column, row] : {std::tuple("ColumnMask 0-2", 1.0f, 0), std::tuple("ColumnMask 3-4", 3.5f, -1),
             std::tuple("ColumnMask 1-3", 2.0f, 4), std::tuple("ColumnMask 4-4", 4.0f, 4),
             std::tuple("GapMask 0-0", 0.0f, 3)})
    {
        SceneObject* mask = masked.Child(name);
        ASSERT_TRUE(mask) << name;
        Vector3 first = grid.GetWorldPosition({0, row}, PieceLayer::Background);
        EXPECT_NEAR(mask->Position().X, first.X + grid.CellSize() * column, 1e-4);
        EXPECT_NEAR(mask->Position().Y, first.Y, 1e-4);
    }
}
