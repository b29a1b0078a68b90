#include "Engine/Data/Assets.h"
#include "Engine/Data/Fields.h"
#include "Gameplay/Simulation/SimulatedGame.h"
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
            const Core::GridResult result = Do("tap 7 3");
            const auto& target = Core::As<Core::LaunchChange>(result.Root.get())->TargetPiece;
            EXPECT_TRUE(target->Index->Y == 3 && target->Index->X <= 2) << owner << " " << target->Index->ToString();
        }
}

TEST_F(AuthoredObstacles, EveryHitTakesOnePart)
{
    using enum Core::PieceId;
    const std::vector<std::string> rockets{"tap 0 0", "tap 1 1", "tap 2 0"};
    const std::vector<std::string> hammers(3, "power ExplodeCell 0 3");
    for (auto [owner, part] : {std::pair(CornParent, CornRed), {MetalTube, MetalTubeChild}, {PotionParent, PotionRed}})
        for (const auto& hits : {rockets, hammers})
        {
            // Corn shrinks from its end, so the rockets begin there.
            Start(RowOfParts(NameOf(owner), NameOf(part)));
            for (int left = 2; left >= 0; --left)
            {
                Do(hits[size_t(left)]);
                EXPECT_EQ(Count(part), left) << NameOf(owner) << " after " << hits[size_t(left)];
            }
            EXPECT_TRUE(Game->IsWon()) << NameOf(owner);
        }
}

TEST_F(AuthoredObstacles, OnlyPowerUpsBreakAWall)
{
    Start(R"({"MoveCount": 20, "Goals": [{"Id": "Blue", "Count": 99}],
        "Board": {"Signs": {"Middle": {"X": "BlockMid", "R": "RocketHorizontal"}},
            "Rows": [". . . .", ". . . .", ". . . .", "R . . X"]}})");
    Do("tap 0 3");
    EXPECT_EQ(Count(Core::PieceId::BlockMid), 1);
    Do("power ExplodeCell 3 3");
    EXPECT_EQ(Count(Core::PieceId::BlockMid), 0);
}

TEST_F(AuthoredObstacles, ALastRocketMayUncoverDynamite)
{
    Start(R"({"MoveCount": 7, "Goals": [{"Id": "Blue", "Count": 1}],
        "Board": {"Signs": {"Middle": {"b": "Blue", "H": "RocketHorizontal", "S": "Stone"}},
            "Rows": [". . . b", ". . . .", "H . . S"]}})");
    for (const char* command : {"power ExplodeCell 3 2", "power ExplodeCell 3 2", "power ExplodeCell 3 0"}) Do(command);
    ASSERT_TRUE(Game->IsWon());
    Do("end");
    for (auto gone : {Core::PieceId::RocketHorizontal, Core::PieceId::Stone, Core::PieceId::Dynamite})
        EXPECT_EQ(Count(gone), 0) << NameOf(gone);
}
}  // namespace
