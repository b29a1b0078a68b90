#include "App/GameWorld.h"
#include "Engine/Web/Web.h"
#include "Framework/Network/NetworkSettings.h"
#include "Gameplay/Core/Pieces/BoardAssets.h"
#include "Gameplay/Simulation/Player.h"
#include "Gameplay/Simulation/SimulatedGame.h"
#include "Gameplay/UI/Reporting/GameReport.h"
#include "Gameplay/UI/Reporting/TreeEquivalency.h"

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

    // Brings a replayed tree as far as the recorded one had come, and expects it to be the same. Answers its fills.
    static int CatchUp(Core::Change& replayed, const RecordedChange& recorded)
    {
        EXPECT_TRUE(recorded.IsOfKind(replayed)) << recorded.Type << " became " << replayed.Name();
        EXPECT_EQ(replayed.SubChanges().size(), recorded.SubChanges.size());
        replayed.Status = recorded.Status;
        int fills = 0;
        if (auto* fill = Core::As<Core::FillChange>(&replayed))
        {
            for (size_t i = 0; i < std::min(fill->Moves.size(), recorded.Moves.size()); ++i)
                fill->Moves[i].Status = recorded.Moves[i].Status;
            EXPECT_TRUE(TreeEquivalency::IsEquivalentTo(*fill, recorded));
            ++fills;
        }
        for (size_t i = 0; i < std::min(replayed.SubChanges().size(), recorded.SubChanges.size()); ++i)
            fills += CatchUp(*replayed.SubChanges()[i], recorded.SubChanges[i]);
        return fills;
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
    for (int seed = 1; seed <= 5; ++seed)
    {
        SCOPED_TRACE(seed);
        SetUp();
        GridView& board = OpenLevel(2, seed);
        Scope& level = board.Owner().In();
        PlayHastily(board, 6);
        ProvokeFault(board);
        const std::vector<GameReport> reports = Reports();
        ASSERT_EQ(reports.size(), 1u);
        EXPECT_TRUE(reports[0].IsLogicFault);
        EXPECT_EQ(reports[0].LevelUniqueId, level.Get<Core::LevelData>().UniqueId());

        std::vector<RecordedStep> steps = reports[0].GetHistorySteps();
        ASSERT_GE(steps.size(), 4u);
        EXPECT_EQ(steps.back().PowerUpType, Core::PowerUpType(9));
        EXPECT_GT(steps[1].TimeDelay, 0.5f);
        steps.pop_back();

        Core::SimulatedGame replay(level.Get<Core::LevelData>(), level.Get<Core::BoardAssets>(), reports[0].Seed);
        std::shared_ptr<Core::Change> last;
        int comparedFills = 0;
        for (const RecordedStep& step : steps)
        {
            if (step.LastChangeTree) comparedFills += CatchUp(*last, *step.LastChangeTree);
            const Core::GridController::PlayingTrees playing(&last, step.LastChangeTree ? 1 : 0);
            Core::GridController& controller = replay.Model.Controller;
            replay.Model.InputLocks.Clear();
            last = step.From == step.To ? controller.Click(step.From, step.PowerUpType, playing).Root
                                        : controller.Swap(step.From, step.To, playing).Root;
            ASSERT_TRUE(last);
        }
        EXPECT_GT(comparedFills, 0);
        EXPECT_EQ(KindsOn(replay.Model.Grid), KindsOn(level.Get<Core::GridData>()));
    }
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
