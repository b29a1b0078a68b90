#include "App/GameWorld.h"
#include "Board/Pieces/BoardAssets.h"
#include "Board/Simulation/Player.h"
#include "Gameplay/Reports/ReportReplay.h"
#include "Gameplay/UI/Reporting/GameReportSender.h"

struct GameReportTests : GameWorld
{
    // The next move comes while the last one still falls, so that the report holds trees that were cut short.
    void PlayHastily(GridView& board, int moves)
    {
        Scope& level = board.Owner().In();
        Core::Player player(Core::Player::Style::Hint, level.Get<Core::BoardAssets>(), 1);
        for (int i = 0; i < moves; ++i)
        {
            const Core::Command move = player.Next(level.Get<Core::LevelModel>());
            board.Swap(move.From, move.What == Core::Command::Kind::Swap ? move.To : move.From);
            Step(34 + 5 * (i % 3));
        }
        StepUntil([&] { return !board.Moving; });
    }
    void ProvokeFault(GridView& board)
    {
        board.PowerUp(Core::PowerUpType(9));
        board.Click({3, 3});
        Step(5);
    }
    GameReport SaveReport(GridView& board)
    {
        const Path file = board.Owner().In().Get<GameReportSender>().SaveToFile("");
        return GameReport::Deserialize(*Get<Files>().Read(file));
    }

    static std::vector<Core::PieceId> KindsOn(Core::GridData& grid)
    {
        std::vector<Core::PieceId> kinds;
        for (Core::Cell& cell : grid.GetCells())
            kinds.push_back(cell.Middle() ? cell.Middle()->Id : Core::PieceId::None);
        return kinds;
    }
};

TEST_F(GameReportTests, TheHistoryOfAFaultReplaysToTheSameTreesAndBoard)
{
    struct
    {
        int Level, Seed;
        std::vector<std::string> Boosters = {};
    } cases[] = {{2, 1}, {2, 2}, {2, 3}, {2, 4}, {2, 5}, {20, 3}, {20, 4, {"Rocket", "Bomb"}}, {20, 5, {"Rocket"}}};
    for (const auto& [number, seed, boosters] : cases)
    {
        SCOPED_TRACE(Format("level {0}, seed {1}", number, seed));
        SetUp();
        Get<CurrentLevel>().Boosters = boosters;
        GridView& board = OpenLevel(number, seed);
        Scope& level = board.Owner().In();
        PlayHastily(board, 6);
        ProvokeFault(board);
        const GameReport report = SaveReport(board);
        EXPECT_EQ(report.LevelUniqueId, level.Get<Core::LevelData>().UniqueId());

        const std::vector<RecordedStep> steps = report.GetHistorySteps();
        ASSERT_GE(steps.size(), 4u);
        EXPECT_EQ(steps.back().PowerUpType, Core::PowerUpType(9));
        EXPECT_GT(steps[1].TimeDelay, 0.5f);
        EXPECT_TRUE(
            std::ranges::any_of(steps, [](const RecordedStep& step) { return step.LastChangeTree.has_value(); }));

        ReportReplay replay(report, level.Get<Core::LevelData>(), level.Get<Core::BoardAssets>());
        while (!replay.IsOver())
        {
            const bool isFault = replay.NextMove().PowerUpType == Core::PowerUpType(9);
            EXPECT_EQ(replay.Play().Root == nullptr, isFault);
        }
        EXPECT_TRUE(replay.IsAsReported());
        EXPECT_EQ(KindsOn(replay.Game.Model.Grid), KindsOn(level.Get<Core::GridData>()));
    }
}

TEST_F(GameReportTests, AFaultIsLoggedOnceAnAttempt)
{
    auto logged = [&] {
        return std::ranges::count(Lines.Lines, "Gameplay Error. Sending logs to server", &LogLine::Text);
    };
    GridView& board = OpenLevel(2);
    PlayHastily(board, 2);
    board.AnimationFault.Publish();
    ProvokeFault(board);
    EXPECT_EQ(logged(), 1);
    EXPECT_EQ(SaveReport(board).GetHistorySteps().size(), 2u);  // up to the first fault

    Wait(board.Replay());
    EXPECT_EQ(SaveReport(board).GetHistorySteps().size(), 0u);
    ProvokeFault(board);
    EXPECT_EQ(logged(), 2);
    EXPECT_EQ(SaveReport(board).GetHistorySteps().size(), 1u);
}
