/*
 * Plays single obstacles on small levels, most of them written as JSON, and checks how they are
 * hit, targeted, counted and cleared. Start reads a level and builds a seeded game from it; Do
 * sends text commands such as taps and hammers through the game, while some tests call the rules
 * or the destroyer directly. The outcome is read from the tree of changes, the remaining goals and
 * the pieces counted on the grid. Level and Game belong to the fixture, so a new case has to
 * replace both.
 */
#include "Board/Simulation/SimulatedGame.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Fields.h"
#include <gtest/gtest.h>

namespace
{
// Small boards with the game's own pieces and rules.
struct AuthoredObstacles : testing::Test
{
    Files Place{"", "assets"};
    Assets Source{Place};
    Core::BoardAssets Rules{Source};
    Core::LevelData Level;
    std::optional<Core::SimulatedGame> Game;

    void Start(const std::string& level, int seed = 1)
    {
        // The old game goes first, so that none is alive while its level is overwritten. A fresh
        // LevelData keeps fields that this JSON leaves out from carrying over from the case
        // before. Loaded runs after the fields are read and before the game is built.
        Game.reset();
        Level = Core::LevelData();
        Reading reading("level", true);
        FieldRules<Core::LevelData>::Read(Level, Json::Parse(level), reading, {});
        Level.Loaded();
        Game.emplace(Level, Rules, seed);
    }
    Core::GridResult Do(const std::string& command) { return Game->Do(Core::Command::Parse(command)); }
    int Count(Core::PieceId kind) { return Game->Model.Grid.GetPiecesCountWithId(kind); }

    // Three parts in the lowest row, a rocket over each and a propeller far from them. No match can reach the parts.
    static std::string RowOfParts(const std::string& owner, const std::string& part)
    {
        // The rockets stand at (0, 0), (2, 0) and (1, 1), the parts at (0, 3) to (2, 3) and the
        // propeller at (7, 3); the tests tap by these coordinates. The owner's sign O shares the
        // first part's cell, the one that ParentIndex names, and the End of ChildrenCoord is
        // included.
        return R"({"MoveCount": 20, "Goals": [{"Id": ")" + owner + R"(", "Count": 1}],
            "Board": {"Signs": {"Middle": {"p": ")" +
               part + R"(", "R": "RocketVertical", "P": "Propeller"}, "ParentMiddle": {"O": ")" + owner + R"("}},
                "Rows": ["R - R - . . . .", "- R - - . . . .", "- - - - . . . .", "pO p p - . . . P"]},
            "NewChildData": [{"ParentId": ")" +
               owner + R"(", "ParentIndex": [0, 3], "ChildrenCoord": {"Start": [0, 3], "End": [2, 3]}}]})";
    }
};

TEST_F(AuthoredObstacles, PropellersFlyToGoalsOfSeveralCells)
{
    for (auto [owner, part] : {std::pair("PotionParent", "PotionRed"), {"CornParent", "CornRed"}, {"Soil", "SoilChild"},
             {"MetalTube", "MetalTubeChild"}})
        for (int seed = 1; seed <= 5; ++seed)
        {
            Start(RowOfParts(owner, part), seed);
            // The tap fires the propeller itself, so the change at the root is its launch and
            // carries the target. That must be one of the parts in row 3, columns 0 to 2.
            const Core::GridResult result = Do("tap 7 3");
            const auto& target = Core::As<Core::LaunchChange>(result.Root.get())->TargetPiece;
            EXPECT_TRUE(target->Index->Y == 3 && target->Index->X <= 2) << owner << " " << target->Index->ToString();
        }
}

// It takes no damage itself, but leaves the board at the bottom.
TEST_F(AuthoredObstacles, APropellerClearsTheWayBelowABird)
{
    for (int seed = 1; seed <= 5; ++seed)
    {
        // The bird is at (1, 1), the boxes below it at (1, 2) and (1, 3). A target with Y of at
        // least 2 in column 1 is one of the cells in its way; the bird itself would give 1 and
        // fail.
        Start(R"({"MoveCount": 20, "Goals": [{"Id": "Bird", "Count": 1}],
            "Board": {"Signs": {"Middle": {"B": "Bird", "x": "Box01", "P": "Propeller"}},
                "Rows": [". . . . . .", ". B . . . .", ". x . . . .", ". x . . . P"]}})",
            seed);
        const Core::GridResult result = Do("tap 5 3");
        const auto& target = Core::As<Core::LaunchChange>(result.Root.get())->TargetPiece;
        EXPECT_TRUE(target->Index->X == 1 && target->Index->Y >= 2) << target->Index->ToString();
    }
}

TEST_F(AuthoredObstacles, EveryHitTakesOnePart)
{
    using enum Core::PieceId;
    const std::vector<std::string> rockets{"tap 0 0", "tap 1 1", "tap 2 0"};
    // All three strike the same cell. The second and third must still cost a part, whichever part
    // the owner gives up.
    const std::vector<std::string> hammers(3, "power ExplodeCell 0 3");
    for (auto [owner, part] : {std::pair(CornParent, CornRed), {MetalTube, MetalTubeChild}, {PotionParent, PotionRed}})
        for (const auto& hits : {rockets, hammers})
        {
            // Corn shrinks from its end, so the rockets begin there.
            Start(RowOfParts(NameOf(owner), NameOf(part)));
            // The index of the hit is also the number of parts it must leave: hits[2], the rocket
            // in column 2, leaves two, hits[1] one and hits[0] none.
            for (int left = 2; left >= 0; --left)
            {
                Do(hits[size_t(left)]);
                EXPECT_EQ(Count(part), left) << NameOf(owner) << " after " << hits[size_t(left)];
            }
            EXPECT_TRUE(Game->IsWon()) << NameOf(owner);
        }
}

// The level's panel counts what the changes tell.
TEST_F(AuthoredObstacles, AJarGivesACookieAHitUntilThereAreEnough)
{
    using namespace Core;
    // The 99 blue pieces keep the game from being won with the second cookie, so that the third
    // hammer still strikes a running game.
    Start(R"({"MoveCount": 20, "Goals": [{"Id": "CookieJar", "Count": 2}, {"Id": "Blue", "Count": 99}],
        "Board": {"Signs": {"Middle": {"j": "CookieJar"}}, "Rows": [". . . .", ". . . .", ". . . .", "- - - j"]}})");
    // The goal goes from 2 to 1, 0 and 0, so the changes have to tell 1, 1 and then 0. A hit that
    // changes nothing may come back without a Root, which counts as 0.
    for (int left : {1, 0, 0})
    {
        const int before = Game->Model.Goals.GetRemainingGoal(PieceId::CookieJar);
        const GridResult hit = Do("power ExplodeCell 3 3");
        int told = 0;
        if (hit.Root)
            for (const Change* damage : hit.Root->GetSubChangesOfType<DamageChange>(false))
                if (const ViewGoalData* goal = damage->GoalChanges().Find(PieceId::CookieJar)) told += goal->Count;
        EXPECT_EQ(Game->Model.Goals.GetRemainingGoal(PieceId::CookieJar), left);
        EXPECT_EQ(told, before - left);
    }
    EXPECT_EQ(Count(PieceId::CookieJar), 1);
}

TEST_F(AuthoredObstacles, OnlyPowerUpsBreakAWall)
{
    Start(R"({"MoveCount": 20, "Goals": [{"Id": "Blue", "Count": 99}],
        "Board": {"Signs": {"Middle": {"X": "BlockMid", "R": "RocketHorizontal"}},
            "Rows": [". . . .", ". . . .", ". . . .", "R . . X"]}})");
    // The rocket flies along the lowest row into the wall at (3, 3), which must still stand for
    // the hammer to break.
    Do("tap 0 3");
    EXPECT_EQ(Count(Core::PieceId::BlockMid), 1);
    Do("power ExplodeCell 3 3");
    EXPECT_EQ(Count(Core::PieceId::BlockMid), 0);
}

// The pair stands in the middle of 9 x 9 cells, of which the others hold boxes and, for a disco, two blue pieces.
TEST_F(AuthoredObstacles, EveryPairOfBoostersHasItsBlast)
{
    struct Case
    {
        std::string First, Second;
        int LeastBoxes, MostBoxes;  // where a propeller lands, and how a disco turns its rockets, is drawn
    };
    // 81 cells less the pair and the two blue pieces leave 77 boxes, so 77 means the whole board.
    // Two rockets clear a row and a column: 7 boxes beside the pair and 8 above and below make 15.
    // A rocket with a bomb clears three rows and three columns, 27 + 27 - 9 = 45 cells, less the
    // pair 43.
    for (const Case& c : std::vector<Case>{{"RocketHorizontal", "RocketVertical", 15, 15},
             {"RocketVertical", "Bomb", 43, 43}, {"Bomb", "Bomb", 77, 77}, {"Disco", "Disco", 77, 77},
             {"Propeller", "Propeller", 6, 6}, {"Propeller", "Bomb", 17, 28}, {"Propeller", "RocketHorizontal", 11, 12},
             {"Propeller", "RocketVertical", 11, 12}, {"Disco", "Bomb", 19, 19}, {"Disco", "RocketHorizontal", 16, 19},
             {"Disco", "Propeller", 9, 9}})
    {
        const std::string boxes = R"("x x x x x x x x x", )";
        Start(R"({"MoveCount": 20, "Goals": [{"Id": "Box01", "Count": 77}], "Board": {"Signs": {"Middle":
            {"x": "Box01", "b": "Blue", "1": ")" +
              c.First + R"(", "2": ")" + c.Second + R"("}},
            "Rows": ["b x x x x x x x x", )" +
              boxes + boxes + boxes + R"("x x x 1 2 x x x x", )" + boxes + boxes + boxes + R"("x x x x x x x x b"]}})");
        Core::Change* blast = nullptr;  // without the fill, whose cascades would break more
        ASSERT_TRUE(Game->Model.Rules->Drag({3, 4}, {4, 4}, blast));
        const int broken = 77 - Game->Model.Goals.GetRemainingGoal(Core::PieceId::Box01);
        EXPECT_GE(broken, c.LeastBoxes) << c.First << " and " << c.Second;
        EXPECT_LE(broken, c.MostBoxes) << c.First << " and " << c.Second;
    }
}

TEST_F(AuthoredObstacles, AColouredBoxTakesOneMatchOfItsColourForEachLayer)
{
    using namespace Core;
    for (const std::string colour : {"Blue", "Green", "Yellow", "Red", "Purple"})
        for (int layers = 1; layers <= 3; ++layers)
        {
            const std::string box = colour + "Box" + std::to_string(layers);
            // The goal names the kind with one layer whatever the box starts with, so BlueBox3
            // must count for BlueBox1 when its last layer goes.
            Start(R"({"Goals": [{"Id": ")" + colour + R"(Box1", "Count": 1}], "Board": {"Signs": {"Middle":
                {"o": "Bomb", "x": ")" +
                  box + R"("}}, "Rows": ["o .", ". x"]}})");
            ChangeList changes;
            // Orange is none of the five colours and must not take a layer. Two layers get orange,
            // blue, orange, blue: the game is unwon before each of these hits and won after the
            // last.
            for (int hit = 0; hit < layers; ++hit)
                for (PieceId by : {PieceId::Orange, ToPieceId(colour)})
                {
                    EXPECT_FALSE(Game->IsWon()) << box;
                    Game->Model.Destroyer.Damage(Game->Model.Grid.GetCell(1, 1), {DamageType::NearMatch, by}, changes);
                }
            EXPECT_TRUE(Game->IsWon()) << box;
        }
}

// Every kind that a level may hold, also those that no level of ours does, stands among colours and is hammered.
TEST_F(AuthoredObstacles, EveryKindCanBePlayedWith)
{
    using namespace Core;
    for (int i = 1; i < EnumLimit<PieceId>; ++i)
    {
        const GridCellType type = ToGridCellType(PieceId(i));
        if (type == GridCellType::None || !Rules.Pieces->Contains(PieceId(i))) continue;
        const PieceTemplate& kind = *Rules.Pieces->GetPieceData(PieceId(i));
        const auto& left = kind.InstantiateOnDestroy;
        const bool needsOwner = left && left->ExistenceType == PieceExistenceType::Fake;
        if (kind.Layer > PieceLayer::Sky || needsOwner) continue;  // owners and their parts are tested together above
        Game.reset();
        Level = LevelData(6, 6);
        Level.Goals = {{.Id = PieceId::Blue, .Count = 999}, {.Id = kind.TargetId(), .Count = 999}};
        // The sign of a large piece stands in its top left cell and the rest is kept Empty for it.
        // With a size of 2 x 2 the type goes to (2, 4), and (3, 4), (2, 5) and (3, 5) are Empty.
        if (kind.Layer == PieceLayer::Middleground)
            for (size_t x = 0; x < size_t(kind.Size.X); ++x)
                for (size_t y = 0; y < size_t(kind.Size.Y); ++y)
                    Level.GridInit[2 + x][4 + y].Middle = x + y ? GridCellType::Empty : type;
        else Level.GridInit[2][4].Top = type;  // a piece goes to its own layer

        // The watch has to exist before the game, so that errors logged while the board is built
        // are caught too.
        LogWatch log;
        Game.emplace(Level, Rules, i);
        for (int hit = 0; hit < 8; ++hit) Do("power ExplodeCell 2 4");
        for (const LogLine& line : log.Lines)
            EXPECT_NE(line.Level, LogLevel::Error) << NameOf(type) << ": " << line.Text;
    }
}

TEST_F(AuthoredObstacles, ALastRocketMayUncoverDynamite)
{
    Start(R"({"MoveCount": 7, "Goals": [{"Id": "Blue", "Count": 1}],
        "Board": {"Signs": {"Middle": {"b": "Blue", "H": "RocketHorizontal", "S": "Stone"}},
            "Rows": [". . . b", ". . . .", "H . . S"]}})");
    // Two hammers work on the stone at (3, 2) before the third takes the blue piece at (3, 0) and
    // so wins. The rocket in the stone's row is still unused then. The end has to fire it and also
    // clear what it uncovers, or one of the counts below stays above 0.
    for (const char* command : {"power ExplodeCell 3 2", "power ExplodeCell 3 2", "power ExplodeCell 3 0"}) Do(command);
    ASSERT_TRUE(Game->IsWon());
    Do("end");
    for (auto gone : {Core::PieceId::RocketHorizontal, Core::PieceId::Stone, Core::PieceId::Dynamite})
        EXPECT_EQ(Count(gone), 0) << NameOf(gone);
}
}  // namespace
