#include "Board/RulesBoard.h"
#include "Engine/Base/Log.h"

using namespace Core;

static LevelData LevelWith(std::vector<LevelGoalData> goals)
{
    LevelData level;
    level.Goals = std::move(goals);
    return level;
}

TEST(Goals, OrdinaryOnesRunOutAndIncrementalOnesOnlyCount)
{
    LevelData level = LevelWith({{PieceId::Blue, 3}, {PieceId::Red, 0, true}, {PieceId::Blue, 9}});
    GoalTracker goals(level);
    for (int left = 3; left > 0; --left)
    {
        EXPECT_FALSE(goals.AreAllGoalsCollected());
        EXPECT_TRUE(goals.CollectGoal(PieceId::Blue));
    }
    EXPECT_FALSE(goals.CollectGoal(PieceId::Blue));
    EXPECT_FALSE(goals.CollectGoal(PieceId::Green));
    EXPECT_TRUE(goals.CollectGoal(PieceId::Red) && goals.CollectGoal(PieceId::Red));
    EXPECT_FALSE(goals.AreAllGoalsCollected()) << "the second goal of one kind can never be collected";
    EXPECT_EQ(goals.GetRemainingGoals(), (std::vector<PieceMadeCount>{{"Blue", 0}, {"Red", 2}, {"Blue", 9}}));

    GoalMap undone;
    undone.FindOrAdd(PieceId::Blue, PieceInstanceId::None, 2);
    undone.FindOrAdd(PieceId::Red, PieceInstanceId::None, 1);
    undone.FindOrAdd(PieceId::Green, PieceInstanceId::None, 1);
    goals.UndoGoal(undone);
    EXPECT_EQ(goals.GetRemainingGoal(PieceId::Blue), 2);
    EXPECT_EQ(goals.GetRemainingGoal(PieceId::Red), 1);
    EXPECT_EQ(goals.GetRemainingGoal(PieceId::Green), -1);

    undone.Find(PieceId::Blue)->AddGoal({7}, 5);  // now it names a piece
    goals.UndoGoal(undone);
    EXPECT_EQ(goals.GetRemainingGoal(PieceId::Blue), 2);
}

// Three curtains of one colour, drawn in another order than the one they open in.
TEST(Goals, CurtainsOpenInTheirOrder)
{
    RulesBoard board({"b b bB bB bB", "b r r r r"}, {.Signs = R"({"ParentTop": {"B": "CurtainBlue"}})",
                                                        .Pieces = R"("CurtainBlue": {
        "Type": "Target", "Layer": "ParentTop", "ShowChildren": true, "HealthData": {"Health": 1},
        "DamageData": {"DamageType": ["SpecificPieceMatch"], "Damager": "Blue"}})",
                                                        .Level = R"("Goals": [], "NewChildData": [
        {"Type": "Curtain", "ParentId": "CurtainBlue", "ParentIndex": [2, 0], "Order": 2, "Health": 2},
        {"Type": "Curtain", "ParentId": "CurtainBlue", "ParentIndex": [3, 0], "Order": 0, "Health": 2},
        {"Type": "Curtain", "ParentId": "CurtainBlue", "ParentIndex": [4, 0], "Order": 1, "Health": 2}])"});
    auto next = [&] { return board.Goals().GetDamagePerGoal(board.Grid(), PieceId::Blue); };
    for (int column : {3, 4, 2})
    {
        PieceData* curtain = next();
        ASSERT_TRUE(curtain);
        EXPECT_EQ(curtain->Coord, (Vector2Int{column, 0}));
        EXPECT_EQ(curtain->Health, 2);
        curtain->Health = 0;
    }
    EXPECT_FALSE(next());

    std::vector<PieceId> active;
    board.Goals().GetActiveGoals(active, board.Grid());
    EXPECT_EQ(active, std::vector{PieceId::Blue});
    LogWatch log;
    board.Build();  // the lists begin anew
    EXPECT_EQ(next()->Coord, (Vector2Int{3, 0}));
    EXPECT_EQ(log.Faults(), "");
}
