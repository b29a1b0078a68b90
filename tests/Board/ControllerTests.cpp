#include "Engine/Base/Log.h"
#include "RulesBoard.h"

using namespace Core;

namespace
{
std::vector<std::shared_ptr<Change>> Playing(const GridResult& result)
{
    result.Root->Status = PlayStatus::Playing;
    return {result.Root};
}

}  // namespace

TEST(Controller, AnAcceptedSwapCostsAMoveARefusedOneDoesNot)
{
    RulesBoard board(
        {"b g b", "r b r", "g r g"}, {.Level = R"("MoveCount": 20, "Goals": [{"Id": "Blue", "Count": 90}])"});
    GridController& controller = board.Controller();
    std::vector<HistoryStep> steps;
    controller.LogicCalculated.Subscribe({}, [&](const HistoryStep& step) { steps.push_back(step); });

    GridResult refused = controller.Swap({0, 0}, {0, 1});
    EXPECT_EQ(refused.RemainingMoves, 20);
    EXPECT_EQ(refused.Root->Type, ChangeType::MatchFailed);
    GridResult accepted = controller.Swap({1, 1}, {1, 0}, Playing(refused));
    EXPECT_EQ(accepted.RemainingMoves, 19);
    EXPECT_EQ(accepted.Root->SubChanges().back()->Type, ChangeType::Fill);
    EXPECT_LE((*accepted.RemainingGoals)[0].Count, 87);
    EXPECT_EQ((*refused.RemainingGoals)[0].Count, 90);
    ASSERT_EQ(steps.size(), 2u);
    EXPECT_EQ(steps[1].LastChangeTree, refused.Root);

    GridResult nothing = controller.Click({0, 0});
    EXPECT_EQ(nothing.Root->Type, ChangeType::Nothing);
    EXPECT_EQ(nothing.RemainingMoves, 19);
}

// What has not been shown of the last move is taken back, but not that the bulb went on after it.
TEST(Controller, APieceWithStatesGoesOnOnceAMoveHoweverQuickThePlayerIs)
{
    for (const Vector2Int first : {Vector2Int{1, 0}, Vector2Int{0, 1}})  // the second one is refused, and counts too
    {
        RulesBoard board({"b g b L", "r b r x", "g r g x"},
            {.Signs = R"({"Middle": {"L": "LightBulb"}})",
                .Pieces =
                    R"("LightBulb": {"base": "Box02", "StateChangerData": {"Type": "Activation", "StateCount": 9}})"});
        const GridResult shown = board.Controller().Swap({1, 1}, first);
        EXPECT_EQ(board.At(3, 0).CurrentState, 1);
        const GridResult next = board.Controller().Swap({1, 1}, {1, 2}, Playing(shown));
        EXPECT_EQ(board.At(3, 0).CurrentState, 2);
        EXPECT_EQ(next.Root->GetSubChangesOfType<DamagableStateChange>(false)[0]->StateIndex, 2);
    }
}

TEST(Controller, APowerUpStrikesItsCellsAndLocksTheBoardUntilItHasBeenShown)
{
    for (auto [powerUp, struck] :
        {std::pair(PowerUpType::Row, 4u), {PowerUpType::Column, 3u}, {PowerUpType::ExplodeCell, 1u}})
    {
        RulesBoard board(
            {"b g b r", "r b r g", "g r g r"}, {.Level = R"("MoveCount": 20, "Goals": [{"Id": "Blue", "Count": 90}])"});
        GridResult used = board.Controller().Click({1, 1}, powerUp);
        EXPECT_EQ(used.RemainingMoves, 20);
        EXPECT_EQ(used.Root->GetSubChangesOfType<DestroyChange>(false).size(), struck);
        EXPECT_EQ(board.Controller().Swap({1, 1}, {1, 0}).Root, nullptr);
        board.LockedInput().Clear();
        EXPECT_NE(board.Controller().Swap({1, 1}, {1, 0}).Root, nullptr);
    }
}

// A struck booster changes nothing by itself: it goes off with the fill.
TEST(Controller, APowerUpIsUsedOnlyWhenItStrikesSomething)
{
    RulesBoard board(
        {"b d b", "r o r", "g r g"}, {.Level = R"("MoveCount": 20, "Goals": [{"Id": "Blue", "Count": 90}])"});
    auto use = [&](Vector2Int at) {
        const ChangeType root = board.Controller().Click(at, PowerUpType::ExplodeCell).Root->Type;
        board.LockedInput().Clear();
        return root;
    };
    EXPECT_EQ(use({1, 0}), ChangeType::Nothing);
    EXPECT_EQ(use({1, 1}), ChangeType::PowerUp);
}

TEST(Controller, AFailedMoveLeavesEverythingAsItWas)
{
    struct Failing : IGridLogic
    {
        GridData* Grid = nullptr;
        Core::GamePlayType GamePlayType() const override { return Core::GamePlayType::MatchThree; }
        bool Drag(Vector2Int from, Vector2Int, Change*&) override
        {
            Grid->DeletePiece(Grid->GetCell(from)->Middle()->Pointer());
            throw std::runtime_error("half way");
        }
        bool Click(Vector2Int, Change*&) override { return false; }
    };
    RulesBoard board(
        {"b g b", "r b r", "g r g"}, {.Level = R"("MoveCount": 20, "Goals": [{"Id": "Blue", "Count": 90}])"});
    Failing* rules = nullptr;
    Topic<OnRandomSeedUpdated> seeded;
    InstanceNumbers numbers;
    IProgressionData record;
    IdPrioritizingData priorities;
    struct None : ItemsCollection
    {
        bool Contains(PieceId) const override { return false; }
    } shown;
    LevelModel model(board.Level, {board.Items, board.Recipes, shown, priorities}, 100, seeded, numbers, record,
        [&](LevelModel& made) {
            auto logic = std::make_unique<Failing>();
            rules = logic.get();
            rules->Grid = &made.Grid;
            return logic;
        });
    GridOrganizer::GenerateGrid(board.Level, model.Grid, model.Analyzer);

    std::string before = model.Grid.PrettyPrint();
    GridResult refused = model.Controller.Swap({0, 0}, {1, 0});
    EXPECT_EQ(model.Grid.PrettyPrint(), before);
    EXPECT_EQ(refused.Root->Type, ChangeType::Nothing);
    EXPECT_TRUE(refused.UpdateLastTree);

    int faults = 0;
    model.Controller.LogicFault.Subscribe({}, [&](const HistoryStep&) { ++faults; });
    GridResult failed = model.Controller.Click({0, 0}, PowerUpType(9));
    EXPECT_EQ(failed.Root, nullptr);
    EXPECT_FALSE(failed.UpdateLastTree);
    EXPECT_TRUE(ToJson(failed).starts_with(R"({"FinalGrid":{"Cells":)"));
    EXPECT_EQ(faults, 1);
    EXPECT_EQ(model.Grid.PrettyPrint(), before);
    EXPECT_EQ(failed.RemainingMoves, 20);
    EXPECT_FALSE(model.InputLocks.IsLocked(Vector2Int{0, 0}));
}

TEST(Controller, TurnsWhatIsLeftAfterAWinIntoCoins)
{
    RulesBoard board(
        {"b g b", "r b r", "g r g"}, {.Level = R"("MoveCount": 9, "Goals": [{"Id": "Blue", "Count": 3}])"});
    GridController& controller = board.Controller();
    EXPECT_THROW(controller.ConsumeOneRemainingMove(), std::logic_error);
    ASSERT_TRUE(controller.Swap({1, 1}, {1, 0}).IsWin);
    GridResult consumed = controller.ConsumeOneRemainingMove();
    EXPECT_EQ(consumed.RemainingMoves, 7);
    EXPECT_EQ(consumed.Root->SubChanges()[0]->GetAllPiecesToCreate().size(), 1u);
    GridResult launched = controller.LaunchRemainingBoosters();
    EXPECT_GE(As<GameWinChange>(launched.Root.get())->CoinsCollected, 2);
    EXPECT_FALSE(GridAnalyzer::IsBoosterInGrid(board.Grid()));
}

TEST(Controller, GiftsTakeThePlaceOfNormalPieces)
{
    RulesBoard board(
        {"b g r", "r y b", "g r y"}, {.Level = R"("MoveCount": 9, "Goals": [{"Id": "Blue", "Count": 3}])"});
    LogWatch log;
    std::vector<PieceId> gifts{PieceId::Bomb, PieceId::None, PieceId::Disco};
    GridResult result = board.Controller().AddBooster(gifts, false);
    EXPECT_EQ(log.Faults(), "Booster at start cant be PieceId.None\n");
    EXPECT_TRUE(As<MergeChange>(result.Root.get())->IsStartBooster);
    EXPECT_EQ(result.Root->SubChanges().size(), 1u);
    EXPECT_EQ(board.Grid().GetPiecesCountWithId(PieceId::Bomb) + board.Grid().GetPiecesCountWithId(PieceId::Disco), 2);
    EXPECT_EQ(board.Grid().PieceMap().Count(), 9);
    EXPECT_FALSE(board.Controller().AddBooster({}, false).UpdateLastTree);

    // Without room the boosters are given up at once, and bought moves still come.
    RulesBoard full({"x x", "x x"}, {.Level = R"("MoveCount": 9)"});
    log.Lines.clear();
    EXPECT_EQ(full.Controller().AddBooster(gifts, false).Root, nullptr);
    EXPECT_EQ(
        full.Controller().AddExtraMove({.MovesCount = 5, .Rewards = {{PieceId::Bomb, 1}}}, 1, 0).RemainingMoves, 14);
    EXPECT_EQ(log.Faults(), "Failed to find cell to generate game start boosters\n");
}

TEST(Locks, OfABoardThatNobodyPlaysStayOpen)
{
    RulesBoard board({"b g", "r y"});
    LockedPieceInputDummy input(board.Level);
    LockedPieceLogicDummy logic(board.Level);
    input.LockGrid(board.Grid());
    logic.Lock(board.At(0, 0));
    EXPECT_FALSE(input.IsLocked(Vector2Int{0, 0}));
    EXPECT_FALSE(logic.IsLocked(&board.At(0, 0)) || logic.HasAny());
}
