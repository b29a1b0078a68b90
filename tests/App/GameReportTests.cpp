#include "App/GameWorld.h"
#include "Board/Pieces/BoardAssets.h"
#include "Board/Simulation/Player.h"
#include "Engine/Web/Web.h"
#include "Framework/Network/NetworkSettings.h"
#include "Gameplay/Reports/ReportReplay.h"
#include "Server/Calls/Call.h"
#include "Server/Hosting/InProcessServer.h"

// Stands where the game's server stood, and keeps the fault reports that are posted to it.
struct FaultReportInbox : IWebTransport
{
    std::vector<std::string> Posted;

    void Send(const WebRequest& request, std::shared_ptr<PendingAnswer> answer) override
    {
        if (!request.Address.ends_with("/sendReport")) return;
        Posted.push_back(request.Body);
        answer->Set(WebAnswer::Of(200, ""));
    }
    std::unique_ptr<ISocketPeer> Connect(const WebRequest&, std::shared_ptr<SocketInbox>) override { return nullptr; }
};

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
    std::vector<GameReport> Reports()
    {
        std::vector<GameReport> reports;
        for (const FileInfo& file : Get<Files>().List(Get<Files>().Data() / "GameLogs"))
            reports.push_back(GameReport::Deserialize(*Get<Files>().Read(file.Place)));
        return reports;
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
        const std::vector<GameReport> reports = Reports();
        ASSERT_EQ(reports.size(), 1u);
        EXPECT_TRUE(reports[0].IsLogicFault);
        EXPECT_EQ(reports[0].LevelUniqueId, level.Get<Core::LevelData>().UniqueId());

        const std::vector<RecordedStep> steps = reports[0].GetHistorySteps();
        ASSERT_GE(steps.size(), 4u);
        EXPECT_EQ(steps.back().PowerUpType, Core::PowerUpType(9));
        EXPECT_GT(steps[1].TimeDelay, 0.5f);
        EXPECT_TRUE(
            std::ranges::any_of(steps, [](const RecordedStep& step) { return step.LastChangeTree.has_value(); }));

        ReportReplay replay(reports[0], level.Get<Core::LevelData>(), level.Get<Core::BoardAssets>());
        while (!replay.IsOver())
        {
            const bool isFault = replay.NextMove().PowerUpType == Core::PowerUpType(9);
            EXPECT_EQ(replay.Play().Root == nullptr, isFault);
        }
        EXPECT_TRUE(replay.IsAsReported());
        EXPECT_EQ(KindsOn(replay.Game.Model.Grid), KindsOn(level.Get<Core::GridData>()));
    }
}

// Who taps on while hundreds of pieces fall makes the longest reports, and has the best chance to meet a fault.
TEST_F(GameReportTests, TheServerTakesTheReportOfTheHastiestPlay)
{
    GridView& board = OpenLevel(20, 3);
    PlayHastily(board, 14);
    for (int i = 0; i < 150 && !board.Owner().In().Get<Core::GridController>().IsGameEnded(); ++i)
    {
        board.Click({i % 7, 3 + i % 5});
        Step(6);
    }
    ProvokeFault(board);
    Step(120);
    std::string taken;
    Get<Server::InProcessServer>().ActAs(
        "", [&](Server::Call& call) { taken = call.Db.Text("SELECT body FROM reports WHERE kind = 'sendReport'"); });
    ASSERT_NE(taken, "");
    EXPECT_EQ(GameReport::Deserialize(taken).ReportId, Reports().at(0).ReportId);
    EXPECT_GT(Reports().at(0).GetHistorySteps().size(), 100u);
}

TEST_F(GameReportTests, AnAttemptIsReportedOnce)
{
    auto reported = [&] {
        return std::ranges::count(Lines.Lines, "Gameplay Error. Sending logs to server", &LogLine::Text);
    };
    Get<Clock>().Set(Get<Clock>().Utc());  // within one second, a report takes the place of the one before it
    GridView& board = OpenLevel(2);
    PlayHastily(board, 2);
    auto& inbox = Running->Project().Add<FaultReportInbox>();
    const auto& server = Get<NetworkSettings>();
    Get<Web>().Route(Format("{0}:{1}", server.Address, server.Port), inbox);
    board.AnimationFault.Publish();
    ProvokeFault(board);
    EXPECT_EQ(reported(), 1);
    ASSERT_EQ(inbox.Posted.size(), 1u);
    EXPECT_EQ(GameReport::Deserialize(inbox.Posted[0]).ReportId, Reports().at(0).ReportId);
    EXPECT_FALSE(Reports().at(0).IsLogicFault);
    EXPECT_EQ(Reports().at(0).GetHistorySteps().size(), 2u);

    Wait(board.Replay());
    ProvokeFault(board);
    EXPECT_EQ(reported(), 2);
    EXPECT_EQ(inbox.Posted.size(), 2u);
    EXPECT_EQ(Reports().at(0).GetHistorySteps().size(), 1u);
}
