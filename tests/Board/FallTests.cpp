#include "Board/Grid/PlaceSet.h"
#include "RulesBoard.h"

using namespace Core;

namespace
{
// Kinds and where they went, in order.
std::string MovesOf(RulesBoard& board, const FillChange& fill)
{
    std::string moves;
    for (const MoveData& move : fill.Moves)
    {
        const PieceData* piece = board.Grid().Find(move.PieceToMove.Id);
        moves += (piece ? NameOf(piece->Id)[0] : '?') + std::to_string(move.Destination.X) +
                 std::to_string(move.Destination.Y) + " ";
    }
    return moves;
}
}  // namespace

TEST(Fall, MovesPiecesOneCellAStep)
{
    struct Case
    {
        std::vector<std::string> Rows;
        const char* Spawns;
        const char* Moves;
    };
    for (const Case& c : std::vector<Case>{
             // a gap of three closes in three steps, while new pieces come in from the first on
             {{"r y", "g p", "_ y", "_ p", "_ y"}, R"([["Blue", "Yellow", "Blue"], []])",
                 "G02 R01 B00 G03 R02 B01 Y00 G04 R03 B02 Y01 B00 "},
             // a hole is passed over in one move, below a dropper new pieces come in
             {{"r y", "- p", "_ y"}, R"([["Blue"], []])", "R02 B00 "},
             {{"r y", "v p", "_ y"}, R"([["Blue"], []])", "B02 "},
             // under a box it fills from the left on even steps
             {{"r x y", "g _ p", "y p g"}, R"([["Blue"], [], ["Blue"]])", "R11 B00 "},
             // and from the right on odd ones
             {{"r x y", "y g p", "p _ r"}, R"([[], [], ["Purple"]])", "G12 Y11 P20 "},
         })
    {
        RulesBoard board(c.Rows, {.Level = std::string(R"("PredefinedPieceSpawn": )") + c.Spawns});
        const FillChange* fill = board.Movement().Fill(nullptr, true, true, false);
        EXPECT_EQ(MovesOf(board, *fill), c.Moves) << c.Rows[1];
    }
}

TEST(Fall, MatchesALineOnceItsLastPieceHasLanded)
{
    RulesBoard board({"g r y y", "r g p _", "g r b _", "r g _ _", "b b _ _"},
        {.Level =
                R"("PredefinedPieceSpawn": [["Yellow"], ["Purple"], ["Green", "Red"], ["Purple", "Green", "Purple"]])"});
    std::string moves;
    for (const MoveData& move : board.Movement().Fill(nullptr, true, true, false)->Moves)
        moves += std::to_string(move.Destination.X) + std::to_string(move.Destination.Y) + " ";
    // The blue one lands in the second step and lies still in the third, in which only the last column moves.
    EXPECT_NE(moves.find(" 33 32 31 30 04 14 24 34 "), std::string::npos) << moves;
}

// Else one of them would lie there while the board goes on falling, or be torn apart by it.
TEST(Fall, MatchesTwoLinesThatTouchAtOnce)
{
    RulesBoard board({"r r r b g", "b g r r r", "y p y p y", "_ _ _ _ _"},
        {.Level = R"("PredefinedPieceSpawn": [["Yellow"], ["Purple"], ["Blue"], ["Yellow"], ["Purple"]])"});
    const FillChange* fill = board.Movement().Fill(nullptr, true, true, false);
    ASSERT_GE(fill->SubChanges().size(), 2u);
    for (size_t i = 0; i < 2; ++i)
    {
        const auto* match = As<MatchChange>(fill->SubChanges()[i]);
        ASSERT_TRUE(match) << fill->PrettyPrint();
        EXPECT_EQ(match->DestroyedCells->size(), 3u);
    }
    for (const MoveData& move : fill->Moves) EXPECT_NE(move.ChangesBefore, 1) << "fell between the two";
}

TEST(Fall, MatchesWhatLiesReadyWithoutAnyFall)
{
    RulesBoard board({"g y b", "r r r", "b g y"});
    const FillChange* fill = board.Movement().Fill(nullptr, true, true, false);
    ASSERT_FALSE(fill->SubChanges().empty());
    EXPECT_EQ(fill->SubChanges()[0]->Type, ChangeType::Match);
    EXPECT_EQ(fill->Moves.front().ChangesBefore, 1);
}

TEST(Fall, TakesPiecesOutAtTheBottom)
{
    RulesBoard board({"r y", "B p", "B g", "_ y"},
        {.Signs = R"({"Middle": {"B": "Bird"}})",
            .Pieces =
                R"("Bird": {"Type": "Target", "Layer": "Middleground", "IsMovable": true, "MoverData": {}, "DestroyAtBottom": true})",
            .Level = R"("Goals": [{"Id": "Bird", "Count": 3}])"});
    const FillChange* fill = board.Movement().Fill(nullptr, true, true, false);
    ASSERT_EQ(fill->SubChanges().size(), 2u);
    for (const Change* change : fill->SubChanges()) EXPECT_TRUE(As<DestroyChange>(change)->IsDestroyAtBottom);
    EXPECT_EQ(board.Goals().GetRemainingGoal(PieceId::Bird), 1);
}

TEST(Fall, SendsBackWhatDidNotFall)
{
    RulesBoard board({"F r", "g _", "x y", "F F"},
        {.Signs = R"({"Middle": {"F": "Frog"}})",
            .Pieces =
                R"("Frog": {"base": "Blue", "Type": "Target", "MoverData": {"MovementType": "BackwardIfNotMoved"}})"});
    board.Movement().SetStartOfTurn();
    board.At(1, 3).IsMoved = true;
    PieceInstanceId frog = board.At(0, 3).UniqueId;
    const BackwardMoveChange* change = board.Movement().SetEndOfTurn();
    ASSERT_TRUE(change);
    EXPECT_EQ(change->FailedUpMoves->size(), 1u);  // in the top row
    ASSERT_EQ(change->Swaps->size(), 1u);          // over the box to the green piece
    EXPECT_EQ(change->From(), (PiecePointer{frog, Vector2Int{0, 3}}));
    EXPECT_EQ(change->To().Index, (Vector2Int{0, 1}));
    EXPECT_EQ(board.At(0, 1).UniqueId, frog);
    EXPECT_EQ(board.At(0, 3).Id, PieceId::Green);
}

// One movable piece draws a column and a row in each of a hundred attempts, and finds nobody but itself.
TEST(Fall, ShuffleDrawsTwiceForEveryPieceEvenInVain)
{
    RulesBoard board({"x x x", "x b x", "x x x"}, {.Seed = 7});
    Random expected(7);
    for (int draw = 0; draw < 200; ++draw) expected.Next(0, 3);
    EXPECT_FALSE(board.Movement().Shuffle(nullptr, false));
    EXPECT_EQ(board.Random().SaveState(), expected.SaveState());
    EXPECT_EQ(board.At(1, 1).Id, PieceId::Blue);
}

TEST(Fall, ShuffleMakesTheSwapsThatItTellsAndOffersAMove)
{
    RulesBoard board({"b g r b", "r b g r", "g r b g", "b g r b"});
    ASSERT_TRUE(board.Analyzer().IsGridLocked(board.Grid()));
    auto pieces = [&] {
        std::array<std::array<int, 4>, 4> ids;
        for (const Cell& cell : board.Grid().GetCells())
            ids[size_t(cell.Coord.X)][size_t(cell.Coord.Y)] = cell.Middle()->UniqueId.Value;
        return ids;
    };
    auto told = pieces();
    const ShuffleChange* shuffle = board.Movement().Shuffle(nullptr, true);
    ASSERT_TRUE(shuffle);
    for (const auto& swap : *shuffle->Swaps)
    {
        const Vector2Int from = *swap.From.Index, to = *swap.To.Index;
        std::swap(told[size_t(from.X)][size_t(from.Y)], told[size_t(to.X)][size_t(to.Y)]);
    }
    EXPECT_EQ(pieces(), told);
    EXPECT_FALSE(board.Analyzer().IsGridLocked(board.Grid()));
}

TEST(Fall, FreedPlacesAreTakenAgainLatestFirst)
{
    PlaceSet set(4);
    for (int number : {1, 2, 3, 4}) set.Add(number);
    set.Remove(2);
    set.Remove(3);
    for (int number : {5, 4, 6, 7}) set.Add(number);
    std::vector<int> order;
    set.ForEach([&](int number) { order.push_back(number); });
    EXPECT_EQ(order, (std::vector{1, 6, 5, 4, 7}));
}
