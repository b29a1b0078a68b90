#include "Board/Changes/GridRevert.h"
#include "Board/RulesBoard.h"

using namespace Core;

// The box is there from the beginning, but it is hit by a match that comes of the fall, when its place is free again.
TEST(Revert, WhatAHitLeavesBehindWaitsForTheMatch)
{
    RulesBoard board({"r _ x", "_ _ _", "_ r r"});
    GridData& grid = board.Grid();
    PieceInstanceId falling = board.At(0, 0).UniqueId;
    auto* root = grid.New<NothingChange>();
    auto* fill = grid.New<FillChange>(grid.Clone());
    root->Add(fill);
    fill->AddMove({falling, Vector2Int{0, 0}}, {0, 1});
    fill->AddMove({falling, Vector2Int{0, 1}}, {0, 2});
    auto* match = grid.New<MatchChange>(true);
    auto* hit = grid.New<DestroyChange>(board.At(2, 0).Pointer());
    fill->Add(match);
    match->Add(hit);
    for (Change* change : {static_cast<Change*>(match), static_cast<Change*>(hit)})
        change->Status = PlayStatus::Completed;
    for (MoveData& move : fill->Moves) move.Status = PlayStatus::Completed;
    match->AddCell({falling, Vector2Int{0, 2}});
    match->AddCell(board.At(1, 2).Pointer());
    match->AddCell(board.At(2, 2).Pointer());
    NewPieceData left;
    left.Id = PieceId::Green;
    left.InstanceId = grid.NewInstanceId();
    left.Index = {0, 1};
    left.Layer = PieceLayer::Middleground;
    hit->AddPieceToCreate(left);

    fill->Status = PlayStatus::Playing;
    GridRevert().Revert(grid, board.Goals(), root);
    EXPECT_EQ(board.Picture(), (std::vector<std::string>{"_ _ _", "g _ _", "_ _ _"}));
}

// The player moves on while a booster goes off among pieces that still fall: it strikes only who has come.
TEST(Revert, WhatNeverCameIsMissed)
{
    RulesBoard board({"r b", "_ _"});
    GridData& grid = board.Grid();
    auto* root = grid.New<NothingChange>();
    auto* fill = grid.New<FillChange>(grid.Clone());
    root->Add(fill);
    fill->AddMove(board.At(0, 0), {0, 1});
    fill->AddMove(board.At(1, 0), {1, 1});
    auto* match = grid.New<MatchChange>(true);
    DestroyChange* hits[2]{};
    fill->Add(match);
    for (int x : {0, 1})
        match->Add(hits[x] = grid.New<DestroyChange>(PiecePointer{board.At(x, 0).UniqueId, Vector2Int{x, 1}}));
    root->Status = fill->Status = match->Status = fill->Moves[0].Status = PlayStatus::Playing;

    GridRevert().Revert(grid, board.Goals(), root);
    EXPECT_EQ(board.Picture(), (std::vector<std::string>{"_ b", "_ _"}));
    EXPECT_FALSE(hits[0]->IsMissed);
    EXPECT_TRUE(hits[1]->IsMissed);
}

// It found nothing to shuffle, and the fill after it had nothing to do: that one is over while the first still plays.
TEST(Revert, AFillIsNotShownBecauseOneAfterAVainShuffleIs)
{
    RulesBoard board({"r b", "_ g"});
    GridData& grid = board.Grid();
    auto* root = grid.New<NothingChange>();
    auto *fill = grid.New<FillChange>(grid.Clone()), *vain = grid.New<FillChange>(grid.Clone());
    root->Add(fill);
    fill->AddMove(board.At(0, 0), {0, 1});
    fill->Add(vain);
    grid.Swap({0, 0}, {0, 1});
    root->Status = fill->Status = PlayStatus::Playing;
    vain->Status = PlayStatus::Completed;

    GridRevert().Revert(grid, board.Goals(), root);
    EXPECT_EQ(board.Picture(), (std::vector<std::string>{"r b", "_ g"}));
}

// The first hit is taken back, but the last one has begun to break the shelf: what still stands on it goes with it.
TEST(Revert, PartsThatGoWithTheirOwnerAreCounted)
{
    RulesBoard board({"KS K", "g r"},
        {.Signs = R"({"Middle": {"K": "ShelfChild"}, "ParentMiddle": {"S": "ShelfParent"}})",
            .Pieces = R"("ShelfParent": {"Type": "Target", "Layer": "ParentMiddle", "ShowChildren": true,
                    "HealthData": {"Health": 0}, "DamageData": {"DamageType": ["Booster"], "DestroyChildOnDamage": true}},
                "ShelfChild": {"base": "Box01", "DamageData": {"IsIndividual": true}})",
            .Level = R"("Goals": [{"Id": "ShelfChild", "Count": 2}],
                "NewChildData": [{"ParentId": "ShelfParent", "ChildrenCoord": {"Start": [0, 0], "End": [1, 0]}}])"});
    GridData& grid = board.Grid();
    auto* root = grid.New<NothingChange>();
    auto* fill = grid.New<FillChange>(grid.Clone());
    root->Add(fill);
    MatchChange* last = nullptr;
    for (int x : {0, 1})
    {
        ChangeList hits;
        board.Destroyer().Damage(grid.GetCell(x, 0), {DamageType::Booster}, hits);
        fill->Add(last = grid.New<MatchChange>(true));
        last->AddRange(hits);
    }
    EXPECT_EQ(board.Goals().GetRemainingGoal(PieceId::ShelfChild), 0);
    root->Status = fill->Status = last->Status = PlayStatus::Playing;

    GridRevert().Revert(grid, board.Goals(), root);
    EXPECT_EQ(board.Picture()[0], "_ _");
    EXPECT_EQ(board.Goals().GetRemainingGoal(PieceId::ShelfChild), 0);
    EXPECT_EQ(last->SubChanges()[0]->GoalChanges().Find(PieceId::ShelfChild)->Count, 1);  // for the view to tell
}

// It goes when the goal is reached, also if one of the hits that reached it is taken back.
TEST(Revert, HitsOfAPieceThatHasGoneAreCounted)
{
    RulesBoard board({"X r", "g b"}, {.Pieces = R"("Box02": {"base": "Box01", "HealthData":
                {"Health": 1, "NeverDestroys": true, "TargetPerDamage": true, "DestroyOnGoalReached": true}})",
                                         .Level = R"("Goals": [{"Id": "Box02", "Count": 2}])"});
    GridData& grid = board.Grid();
    auto* root = grid.New<NothingChange>();
    auto* fill = grid.New<FillChange>(grid.Clone());
    root->Add(fill);
    MatchChange* last = nullptr;
    for (int hit = 0; hit < 2; ++hit)
    {
        ChangeList hits;
        board.Destroyer().Damage(grid.GetCell(0, 0), {DamageType::Booster}, hits);
        fill->Add(last = grid.New<MatchChange>(true));
        last->AddRange(hits);
    }
    root->Status = fill->Status = last->Status = PlayStatus::Playing;

    GridRevert().Revert(grid, board.Goals(), root);
    EXPECT_EQ(board.Picture()[0], "_ r");
    EXPECT_EQ(board.Goals().GetRemainingGoal(PieceId::Box02), 0);
}
