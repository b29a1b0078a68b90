#include "Board/Grid/GridJson.h"
#include "Engine/Base/Log.h"
#include "RulesBoard.h"

using namespace Core;

namespace
{
constexpr const char* Cupboard =
    R"("Cupboard": {"Type": "Target", "Layer": "Middleground", "IsBlocker": true, "Size": {"x": 2, "y": 2},
    "HealthData": {"Health": 2}, "DamageData": {"DamageType": ["NearMatch", "Booster"]}})";
}  // namespace

TEST(Grid, APieceOfSeveralCellsFillsAndLeavesThemAll)
{
    RulesBoard board({"b g r y", "g C _ b", "r _ _ g", "y b g r"},
        {.Signs = R"({"Middle": {"C": "Cupboard"}})", .Pieces = Cupboard});
    GridData& grid = board.Grid();
    EXPECT_EQ(grid.GetPiecesCountWithId(PieceId::Cupboard), 4);
    PieceData& cupboard = board.At(1, 1);
    std::string order;
    for (PieceInstanceId child : cupboard.ChildrenPieces()) order += grid[child].Coord.ToString();
    EXPECT_EQ(order, "(1, 2)(2, 1)(2, 2)");

    DestroyChange* change = grid.DeletePiece(cupboard.Pointer());
    EXPECT_EQ(grid.GetPiecesCountWithId(PieceId::Cupboard), 0);
    ASSERT_EQ(change->SubChanges().size(), 3u);
    for (Change* child : change->SubChanges()) EXPECT_TRUE(As<DestroyChange>(child)->ForceDestroy);
    EXPECT_THROW(grid.DeletePiece(cupboard.Pointer()), std::runtime_error);
}

TEST(Grid, EachColumnSpawnsByItself)
{
    auto drawFrom = [](std::vector<int> columns) {
        RulesBoard board({"_ _", "_ _", "_ _"}, {.Level = R"("PredefinedPieceSpawn": [["Bomb", "Disco"], []])"});
        std::map<int, std::string> drawn;
        for (int column : columns)
        {
            PieceData* piece = board.Grid().CreatePieceForColumn({column, 0}, true, false);
            drawn[column] += NameOf(piece->Id) + " ";
            board.Grid().GetCell(column, 0)->RemovePiece(PieceLayer::Middleground);
        }
        return drawn;
    };
    auto drawn = drawFrom({0, 0, 0, 0, 1, 1, 1, 1});
    EXPECT_EQ(drawn, drawFrom({1, 0, 1, 1, 0, 0, 1, 0}));
    EXPECT_TRUE(drawn[0].starts_with("Bomb Disco "));
}

TEST(Grid, ALimitedKindComesOnlyWhileItIsNeeded)
{
    for (int needed : {0, 2, 3})
    {
        RulesBoard board({"r r", "_ _", "_ _"},
            {.Level = R"("SpawnablePieces": ["Red", "Blue"], "Goals": [{"Id": "Red", "Count": )" +
                      std::to_string(needed) + R"(, "LimitedBuild": true}])"});
        bool came = false;
        for (int i = 0; i < 50; ++i)
        {
            came |= board.Grid().CreatePieceForColumn({0, 1}, false, false)->Id == PieceId::Red;
            board.Grid().GetCell(0, 1)->RemovePiece(PieceLayer::Middleground);
        }
        EXPECT_EQ(came, needed == 3) << needed;
    }
    RulesBoard hopeless({"_ _", "_ _"},
        {.Level = R"("SpawnablePieces": ["Red"], "Goals": [{"Id": "Red", "Count": 0, "LimitedBuild": true}])"});
    EXPECT_EQ(hopeless.Grid().CreatePieceForColumn({0, 0}, false, false)->Id, PieceId::Red);
}

TEST(Grid, GoesBackToACopyWhichStaysAsItIs)
{
    RulesBoard board({"b g r", "g C _", "r _ _"}, {.Signs = R"({"Middle": {"C": "Cupboard"}})", .Pieces = Cupboard});
    GridData& grid = board.Grid();
    board.At(1, 1).IsDeactivated = true;
    board.At(1, 1).MinesHealth(false);
    GridCopy copy = grid.Clone();
    for (int i = 0; i < 2; ++i)
    {
        PieceInstanceId blue = board.At(0, 0).UniqueId;
        grid.DeletePiece(board.At(1, 1).Pointer());
        grid.Swap({0, 0}, {2, 0});
        grid.CreatePieceForColumn({1, 1}, false, false);
        grid.Revert(*copy);
        EXPECT_EQ(board.At(0, 0).UniqueId, blue);
        EXPECT_EQ(board.At(1, 1).ChildrenPieces().size(), 3u);
        EXPECT_TRUE(board.At(1, 1).IsDeactivated);
        EXPECT_EQ(board.At(1, 1).OriginalHealth, 1);
        EXPECT_EQ(copy->Grid().PrettyPrint(), grid.PrettyPrint());
        EXPECT_TRUE(std::ranges::equal(copy->Grid().RandomStates(), grid.RandomStates()));
    }
    RulesBoard other({"b g", "g b"});
    EXPECT_THROW(other.Grid().Revert(*copy), std::invalid_argument);
}

TEST(Grid, ACellKeepsItsPiecesAndTheirPlace)
{
    RulesBoard board({"b g", "r _"});
    Cell &from = *board.Grid().GetCell(0, 0), &to = *board.Grid().GetCell(1, 1);
    PieceData& blue = *from.Middle();
    EXPECT_THROW(to.AddPiece(blue), std::logic_error);
    EXPECT_THROW(from.AddPiece(board.At(1, 0)), std::logic_error);
    from.RemovePiece(PieceLayer::Middleground);
    EXPECT_EQ(blue.Coord, (Vector2Int{-1, -1}));
    to.AddPiece(blue);
    EXPECT_EQ(blue.Coord, to.Coord);

    LogWatch log;
    blue.Coord = {0, 0};
    EXPECT_EQ(to.Middle(), nullptr);
    EXPECT_EQ(to.Middle(), nullptr);
    EXPECT_EQ(log.Lines.size(), 1u);
}

TEST(Grid, ComesBackFromItsReport)
{
    RulesBoard board(
        {"b g r v", "o C _ -", "r _ _ y"}, {.Signs = R"({"Middle": {"C": "Cupboard"}})", .Pieces = Cupboard});
    board.At(0, 1).LaunchAfterDrop(2);
    std::string text = ToJson<GridCells>(board.Grid());
    EXPECT_TRUE(text.starts_with(R"({"Cells":[[{"_bottom":null,"_middle":{"InstantiateOnDestroy":null,"Id":1,)"))
        << text.substr(0, 90);
    GridCells read;
    Reading reading("report");
    FieldRules<GridCells>::Read(read, Json::Parse(text), reading, {});
    EXPECT_EQ(ToJson(read), text);
    EXPECT_EQ(read.GetRootOf(*read.GetCell(2, 2)->Middle())->Coord, (Vector2Int{1, 1}));

    Json broken = Json::Parse(text);
    broken["RandomStates"].Items().pop_back();
    EXPECT_THROW(FieldRules<GridCells>::Read(read, broken, reading, {}), BadData);
    EXPECT_EQ(ToJson(read), text);
}
