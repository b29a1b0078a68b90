#include "RulesBoard.h"

using namespace Core;

namespace
{
std::string CoordsOf(const auto& pointers)
{
    std::string text;
    for (const PiecePointer& pointer : pointers)
        text += std::to_string(pointer.Index->X) + std::to_string(pointer.Index->Y) + " ";
    return text;
}

std::string CoordsOf(const std::vector<PieceData*>& pieces)
{
    std::vector<PiecePointer> pointers;
    for (const PieceData* piece : pieces) pointers.push_back(piece->Pointer());
    return CoordsOf(pointers);
}
}  // namespace

TEST(Match, GroupsGrowDepthFirstFromTheirFirstPiece)
{
    struct Case
    {
        std::vector<std::string> Rows;
        Vector2Int Start;
        const char* Group;
    };
    for (const Case& c : std::vector<Case>{
             {{"b b g", "b b r", "g r g"}, {0, 0}, "00 01 11 10 00 "},  // the start is found again
             {{"b b g", "b g r", "g r g"}, {0, 0}, "00 01 10 "},        // a corner, from the corner
             {{"b b g", "b g r", "g r g"}, {0, 1}, "none"},             // and from its end
             {{"b b b", "b g r", "g r g"}, {0, 1}, "01 00 10 20 "},
             {{"b b g", "g r r", "r g g"}, {0, 0}, "none"},
             {{"o o o", "g r r", "r g g"}, {0, 0}, "none"},
         })
    {
        RulesBoard board(c.Rows);
        board.Analyzer().BeginSearch(board.Grid());
        auto group = board.Analyzer().GetMatchingPiecesAround(board.Grid(), board.At(c.Start.X, c.Start.Y));
        EXPECT_EQ(group ? CoordsOf(group->Pieces) : "none", c.Group) << c.Rows[0] << c.Start.ToString();
    }
}

TEST(Match, OnlyTheMovedPieceIsAnAnchorButAnyPieceOfACascade)
{
    RulesBoard board(
        {"b g b", "r b r", "g r g"}, {.Shapes = R"({"ShapeRecipes": [{"Type": "Three", "Cells": ["@##"]}]})"});
    Change* change = nullptr;
    EXPECT_FALSE(board.Rules().Drag({1, 1}, {1, 0}, change));
    EXPECT_EQ(change->Type, ChangeType::MatchFailed);
    EXPECT_EQ(board.Picture()[0], "b g b");

    board.Grid().Swap({1, 1}, {1, 0});
    std::vector<GridAnalyzer::Shape> shapes;
    board.Analyzer().FindAllValidMatches(board.Grid(), shapes);
    ASSERT_EQ(shapes.size(), 1u);
    EXPECT_EQ(CoordsOf(shapes[0]->Pieces), "10 20 00 ");
}

// A T beside two boxes; each of its pieces leaves fresh grass in its own and the neighbouring columns, pushing out what
// grows there. Fresh grass is locked, so it is pushed out by nobody.
TEST(Match, TellsWhatItCausedPieceByPiece)
{
    RulesBoard board({"r  p  g  r", "pG bG pG x", "gG pG rG g", "x  p  r  g"},
        {.Signs = R"({"Bottom": {"G": "Grass01"}})",
            .Pieces =
                R"("Purple": {"base": "Blue", "InstantiateOnDestroy": {"PieceIdBound": "Grass01", "LayerBound": "Background",
            "XBound": {"x": -1, "y": 1}}})"});
    Change* change = nullptr;
    ASSERT_TRUE(board.Rules().Drag({1, 0}, {1, 1}, change));
    const auto* merge = As<MergeChange>(change->SubChanges()[0]);
    ASSERT_TRUE(merge);
    EXPECT_EQ(merge->CreatedBooster.Id, PieceId::Bomb);
    EXPECT_EQ(merge->CreatedBooster.Index, (Vector2Int{1, 1}));

    std::vector<PiecePointer> told;
    for (const Change* sub : merge->SubChanges()) told.push_back(As<DestroyChange>(sub)->Piece);
    EXPECT_EQ(CoordsOf(merge->MergedPieces), "01 21 12 13 11 ");
    EXPECT_EQ(CoordsOf(told), "11 01 31 21 22 12 02 03 ");  // the causes of each removal backwards, boxes before them
}
