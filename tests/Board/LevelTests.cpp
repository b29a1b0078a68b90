#include "Board/Level/LevelCheck.h"
#include "Board/Level/LevelTopics.h"
#include "Board/Rules/Relations.h"
#include "Board/RulesBoard.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Assets.h"

using namespace Core;

struct Authored : testing::Test
{
    Files Place{"", "assets"};
    Assets Source{Place};
    std::shared_ptr<const ItemsDataCollection> Items = Source.Load<ItemsDataCollection>("board/pieces");
};

TEST_F(Authored, EveryLevelCanBeBuilt)
{
    auto levels = Source.In("levels");
    EXPECT_GE(levels.size(), 12u);
    std::map<std::string, std::string> named;  // a copied file names its level like the first one until it is changed
    for (const std::string& address : levels)
    {
        const auto level = Source.Load<LevelData>(address);
        EXPECT_NO_THROW(CheckLevel(*level, *Items)) << address;
        if (level->UniqueId().empty()) continue;
        const auto [first, isNew] = named.emplace(level->UniqueId(), address);
        EXPECT_TRUE(isNew) << address << " has the UniqueId of " << first->second;
    }
}

TEST_F(Authored, AFaultyLevelNamesItsPlace)
{
    struct
    {
        const char *Level, *Fault;
    } cases[] = {
        {R"({"Board": {"Rows": [". .", ". ?"]}})", "Board.Rows[1]: cell (1, 1): the sign ? has no meaning"},
        {R"({"Board": {"Rows": [". .", ". . ."]}})", "Board.Rows[1]: the row has 3 cells, the first one 2"},
        {R"({"Board": {"Rows": [". ."]}})", "Board.Rows: a board has 2 to 11 rows"},
        {R"({"Board": {"Signs": {"Middle": {"q": "Quux"}}, "Rows": [". .", ". ."]}})",
            "Board.Signs.Middle.q: there is no Quux"},
        {R"({"Board": {"Signs": {"Top": {"t": "test"}}, "Rows": [". .t", ". ."]}})",
            "cell (1, 0): there is no piece test"},
        {R"({"Board": {"Signs": {"Middle": {"K": "Cupboard"}}, "Rows": [". .", ". K"]}})",
            "cell (1, 1): Cupboard reaches out of the board"},
        {R"({"Board": {"Signs": {"Middle": {"K": "Cupboard"}}, "Rows": ["K _", "_ ."]}})",
            "cell (1, 1): no room for a random piece in layer Middleground"},
        {R"({"Board": {"Rows": [". .", ". ."]}, "SpawnablePieces": [], "ColumnSpawnablePieces": [["Blue"]]})",
            "column 1 has nothing to spawn"},
        {R"({"Board": {"Rows": [". .", ". ."]}, "EndGamePieces": []})", "EndGamePieces is empty"},
        {R"({"Board": {"Rows": [". .", ". ."]}, "NewChildData": [{"ParentId": "Soil", "ChildrenCoord": {"Start": [0, 0], "End": [0, 2]}}]})",
            "cell (0, 2): the children of Soil reach out of the board"},
        {R"({"Board": {"Signs": {"Top": {"B": "Box01"}}, "Rows": [". _B", ". ."]}})",
            "cell (1, 0): Box01 belongs to the layer Middleground, not Forground"},
        {R"({"Board": {"Rows": [". .", ". ."]}, "MoveCount": 3})", "MoveCount: a level has at least 7 moves"},
        {R"({"Board": {"Rows": [". .", ". ."]}, "StateDatas": [{"Coordination": [1, 0]}]})",
            "cell (1, 0): StateDatas: no piece with states stands here"},
        {R"({"Board": {"Signs": {"Middle": {"C": "ColorBox"}}, "Rows": ["C .", ". ."]}, "StateDatas": [{"StartingState": 5}]})",
            "cell (0, 0): ColorBox has no state 5"},
    };
    for (const auto& [text, fault] : cases)
    {
        std::string told;
        try
        {
            LevelData level;
            Reading reading("level", true);
            FieldRules<LevelData>::Read(level, Json::Parse(text), reading, {});
            level.Loaded();
            CheckLevel(level, *Items);
        }
        catch (const BadData& error)
        {
            told = error.what();
        }
        EXPECT_NE(told.find(fault), std::string::npos) << text << ": " << told;
    }
}

// What it leaves behind would find no place, and every move that removes it would fail.
TEST(Level, ARuleWithoutALayerIsRefused)
{
    auto faultOf = [](const std::string& rule) -> std::string {
        try
        {
            RulesBoard(
                {"b g", "g b"}, {.Pieces = R"("Bush": {"base": "Box01", "InstantiateOnDestroy": {)" + rule + "}}"});
        }
        catch (const BadData& error)
        {
            return error.what();
        }
        return "";
    };
    EXPECT_EQ(faultOf(R"("PieceIdBound": "Grass01", "LayerBound": "Background")"), "");
    EXPECT_NE(faultOf(R"("PieceIdBound": "Grass01")").find("Bush: InstantiateOnDestroy needs the LayerBound"),
        std::string::npos);
}

TEST(Level, PartsJoinTheirOwner)
{
    auto childrenOf = [](const std::string& link) {
        RulesBoard board({"b b b b b", "b b b b b", "b b b b b", "b b b b b", "b b b b bO"},
            {.Signs = R"({"ParentMiddle": {"O": "Soil"}})",
                .Pieces =
                    R"("Soil": {"Type": "Target", "Layer": "ParentMiddle", "ShowChildren": true, "HealthData": {"Health": 1}})",
                .Level = R"("NewChildData": [{"ParentId": "Soil", "ParentIndex": [4, 4], )" + link + "}]"});
        PieceData& owner = *board.Grid().GetCell(4, 4)->ParentMiddle();
        std::string children = std::to_string(owner.Health) + ":";
        if (owner.HasChildrenList)
            for (PieceInstanceId child : owner.ChildrenPieces()) children += " " + board.Grid()[child].Coord.ToString();
        return children;
    };
    // Each part adds its health.
    EXPECT_EQ(childrenOf(R"("ChildrenCoord": {"Start": [1, 2], "End": [2, 3]})"), "5: (1, 2) (1, 3) (2, 2) (2, 3)");
    EXPECT_EQ(childrenOf(R"("ChildrenCoord": {"Start": [2, 3], "End": [1, 2]})"), "5: (2, 3) (2, 2) (1, 3) (1, 2)");
    EXPECT_EQ(childrenOf(R"("ChildrenCoord": {"Start": [1, 3], "End": [2, 2]})"), "1:");
    EXPECT_EQ(childrenOf(R"("Type": "Curtain", "Health": 3, "ChildrenCoord": {"Start": [0, 0], "End": [0, 1]})"),
        "5: (0, 0) (0, 1)");
    EXPECT_EQ(
        childrenOf(
            R"("Type": "Irregular", "RowBaseChild": [{"Row": 1, "StartColumn": 0, "EndColumn": 1}, {"Row": 0, "StartColumn": 1, "EndColumn": 1}])"),
        "4: (0, 1) (1, 1) (1, 0)");
}

TEST(Level, ABoardOfTwoColoursIsBuiltWithMatches)
{
    RulesBoard board({". . . .", ". . . .", ". . . .", ". . . ."}, {.Level = R"("SpawnablePieces": ["Blue", "Red"])"});
    for (const Cell& cell : board.Grid().GetCells()) EXPECT_TRUE(cell.Middle());
    EXPECT_EQ(board.Grid().PieceMap().Count(), 16) << "discarded pieces are gone";
}

TEST(Level, AnswersWhileItIsOpen)
{
    Topic<NeedLevelData> needed;
    Topic<LevelDataLoaded> loaded;
    CancelSource first, second;
    LevelData before(2, 2), now(3, 3);
    std::vector<const LevelData*> answers;
    loaded.Subscribe({}, [&](const LevelDataLoaded& message) { answers.push_back(&message.LevelData); });
    before.Init(needed, loaded, first.Token());
    needed.Publish();
    needed.Publish();
    first.Cancel();
    now.Init(needed, loaded, second.Token());
    needed.Publish();
    EXPECT_EQ(answers, (std::vector<const LevelData*>{&before, &before, &now}));
}

TEST(Level, ADragIsJudgedByBothPieces)
{
    RulesBoard board({"b x", "o _"});
    PieceData *piece = &board.At(0, 0), *box = &board.At(1, 0), *bomb = &board.At(0, 1);
    using enum MatchRelation;
    struct
    {
        PieceData *First, *Second;
        MatchRelation Relation;
    } cases[] = {{piece, piece, Pieces}, {piece, box, PieceAndBlocker}, {box, piece, NotMovable},
        {box, bomb, BoosterAndPiece}, {bomb, bomb, Boosters}, {bomb, nullptr, PieceAndEmpty},
        {nullptr, box, PieceAndEmpty}};
    for (const auto& [first, second, relation] : cases) EXPECT_EQ(GetRelation(first, second), relation);
    EXPECT_THROW(GetRelation(nullptr, nullptr), std::invalid_argument);
}

TEST(Level, NumbersThatDependOnThePlayer)
{
    LevelData level;
    struct
    {
        int Moves;
        bool IsChampion;
        int Round, Played;
    } moves[] = {{20, false, 4, 20}, {9, true, 0, 7}, {5, false, 0, 7}, {20, true, 2, 15}};
    for (const auto& [authored, isChampion, round, played] : moves)
    {
        level.SetMoveCount(authored);
        level.SetChampLevel(isChampion, round);
        EXPECT_EQ(level.MoveCount(), played);
    }

    ExtraMovesData offer{.MovesCount = 5};
    EXPECT_EQ(offer.GetMoveCount(99, 20), 5);
    EXPECT_EQ(offer.GetMoveCount(100, 3), 5);
    EXPECT_EQ(offer.GetMoveCount(100, 8), 20);
    EXPECT_EQ(offer.GetMoveCount(100, 20), 35);

    IdPrioritizingData priorities;
    for (int cells : {10, 20, 30}) priorities.SpacePriorities.push_back({cells, {1}});
    EXPECT_EQ(priorities.GetIndex(5), 0);
    EXPECT_EQ(priorities.GetIndex(15), 0);
    EXPECT_EQ(priorities.GetIndex(25), 1);
    EXPECT_EQ(priorities.GetIndex(30), std::nullopt);
}
