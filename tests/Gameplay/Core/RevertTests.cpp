#include "Gameplay/Core/GridRevert.h"
#include "Gameplay/Core/RulesBoard.h"

using namespace Core;

// The box is there from the beginning, but it is hit by a match that comes of the fall, when its place is free again.
TEST(Revert, WhatAHitLeavesBehindWaitsForTheMatch)
{
    RulesBoard board({"r _ x", "_ _ _", "_ r r"});
    GridData& grid = board.Grid();
    PieceInstanceId falling = board.At(0, 0).UniqueId;
    auto* root = grid.New<NothingChange>();
    auto* fill = grid.New<FillChange>(grid.Clone());
    auto* match = grid.New<MatchChange>(true);
    auto* hit = grid.New<DestroyChange>(board.At(2, 0).Pointer());
    root->Add(fill);
    fill->Add(match);
    match->Add(hit);
    for (Change* change : {static_cast<Change*>(match), static_cast<Change*>(hit)})
        change->Status = PlayStatus::Completed;

    fill->AddMove({falling, Vector2Int{0, 0}}, {0, 1});
    fill->AddMove({falling, Vector2Int{0, 1}}, {0, 2});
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
