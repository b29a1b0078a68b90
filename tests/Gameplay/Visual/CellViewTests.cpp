#include "Gameplay/BoardWorld.h"
#include "Gameplay/Visual/GridViewExtensions.h"
#include <set>

using namespace Core;

namespace
{
struct CellViewTests : BoardWorld
{
    GridView& View = Open("1");
    CellView& At(int x, int y) { return *View.GetCell(x, y); }

    template <class Action> static std::string FaultOf(Action&& action)
    {
        try
        {
            action();
        }
        catch (const std::exception& error)
        {
            return error.what();
        }
        return "";
    }
};
}  // namespace

TEST_F(CellViewTests, HoldsEachPieceInOneSlotOfOneCell)
{
    PieceViewHandle a = At(0, 0).Middle(), b = At(1, 0).Middle();
    At(0, 0).AddPiece(a);  // it is there already
    EXPECT_EQ(FaultOf([&] { At(0, 0).AddPiece(b); }),
        "Cannot add piece " + b.ToString() + " to layer `Middleground` because it is already occupied with " +
            a.ToString());
    At(0, 0).RemovePiece(a);
    EXPECT_EQ(a->Coord(), PieceView::NoCell);
    EXPECT_EQ(FaultOf([&] { At(0, 0).AddPiece(b); }),
        "First remove piece from its owner (1, 0) and then assign it to the new cell (0, 0)");
    EXPECT_FALSE(At(0, 0).Middle());
    At(1, 0).RemovePiece(b.InstanceId);
    At(0, 0).AddPiece(b);
    EXPECT_EQ(b->Coord(), (Vector2Int{0, 0}));
    EXPECT_EQ(FaultOf([&] { At(1, 0).AddPiece({}); }), "handle");

    std::vector<PieceViewHandle> flying;
    for (int i = 0; i < 3; ++i) At(2, 2).AddPiece(flying.emplace_back(View.CreatePiece(PieceId::Red)), PieceLayer::Sky);
    EXPECT_EQ(At(2, 2).RemovePiece(PieceLayer::Sky), flying[0]);
    EXPECT_EQ(At(2, 2).Sky(), std::vector(flying.begin() + 1, flying.end()));
    std::vector<PieceViewHandle> seen;
    At(2, 2).ForEachPiece([&](const PieceViewHandle& piece) { seen.push_back(piece); });
    EXPECT_EQ(seen, (std::vector{flying[1], At(2, 2).Middle()}));
}

TEST_F(CellViewTests, KeepsASlotForWhoeverReservedItLast)
{
    CellView& cell = At(0, 0);
    PieceViewHandle piece = cell.RemovePiece(PieceLayer::Middleground);
    CellView::Reservation first = cell.ReserveMiddleSlot();
    EXPECT_EQ(FaultOf([&] { (void)cell.ReserveMiddleSlot(); }), "Middle slot is already reserved by someone else");
    EXPECT_EQ(FaultOf([&] { cell.AddPiece(piece); }), "MiddleSlot is reserved");
    cell.ForceClearReservations();
    CellView::Reservation second = cell.ReserveMiddleSlot();
    Log.Lines.clear();
    first.Release();
    EXPECT_EQ(Log.Lines.at(0).Text, "Somebody else cleared middle slot reserve of cell (0, 0).");
    EXPECT_TRUE(cell.IsMiddleReserved());
    second.Release();
    cell.AddPiece(piece);
}

TEST_F(CellViewTests, ACopyHoldsTheSamePiecesAndNoReservation)
{
    CellView& cell = At(0, 0);
    cell.AddPiece(View.CreatePiece(PieceId::Red), PieceLayer::Sky);
    const CellView::Reservation kept = cell.ReserveBackgroundSlot();
    CellView copy = cell;
    EXPECT_EQ(copy.ToString(), cell.ToString());
    EXPECT_FALSE(copy.IsBackgroundReserved());
    copy.ClearAllPieces();
    EXPECT_EQ(cell.Sky().size(), 1u);
}

TEST_F(CellViewTests, HandlesEndWithTheirPiece)
{
    PieceViewHandle old = At(0, 0).Middle();
    PieceView* view = old.Get();
    PieceId kind = view->Id();
    View.DestroyPiece(old);
    EXPECT_FALSE(old);
    EXPECT_THROW((void)old->Coord(), Cancelled);
    PieceViewHandle next = View.CreatePiece(kind, {0, 0});
    EXPECT_EQ(next.Get(), view);  // the same view shows another piece
    EXPECT_FALSE(old);
    EXPECT_FALSE(old == view);
    EXPECT_NE(old, next);
    EXPECT_EQ(next->Owner().Name, NameOf(kind) + "(0, 0)");

    EXPECT_EQ(View.GetPiece(PiecePointer{next.InstanceId, Vector2Int{5, 5}}), next);
    EXPECT_FALSE(View.GetPiece(PiecePointer{next.InstanceId, Vector2Int{5, 5}}, true));
    EXPECT_TRUE(FaultOf([&] {
        View.CreatePiece(kind, {0, 1}, next.InstanceId);
    }).starts_with("Cannot create two pieces with the same instance id. "));
    EXPECT_EQ(FaultOf([&] { View.CreatePiece(PieceId::None); }), "id is None");
}

TEST_F(CellViewTests, LargePiecesLieInAllTheirCells)
{
    for (int x = 3; x < 5; ++x)
        for (int y = 4; y < 6; ++y) View.DestroyPiece(At(x, y).Middle());
    PieceViewHandle cupboard = View.CreatePiece(PieceId::Cupboard, {3, 4});
    ASSERT_EQ(cupboard->ChildrenPieces.size(), 3u);
    PieceViewHandle child = At(4, 5).Middle(), other = At(3, 5).Middle();
    EXPECT_EQ(child->Root.Get(), cupboard.Get());

    // A child that has a destroy of its own stays until then.
    auto memory = std::make_shared<ChangeMemory>();
    auto* destroy = memory->New<DestroyChange>(cupboard.Pointer());
    destroy->Add(memory->New<DestroyChange>(child.Pointer()));
    View.RemovePieceData(cupboard, 300, Share(destroy)).Forget();
    Step(17);
    EXPECT_TRUE(At(3, 4).Middle());
    Step(3);
    EXPECT_FALSE(At(3, 4).Middle());
    EXPECT_FALSE(At(3, 5).Middle());
    EXPECT_EQ(At(4, 5).Middle(), child);
    View.DestroyPiece(cupboard);  // it is in no cell, but still on the screen
}

// Around each corner of a cell lie four cells or holes; the piece there is named after what is there or missing.
TEST_F(CellViewTests, BordersFollowTheShapeOfTheBoard)
{
    LevelData level = *Project->Get<Assets>().Load<LevelData>("levels/1");
    for (Vector2Int hole : {Vector2Int{0, 0}, {0, 1}, {2, 2}, {3, 3}, {5, 2}, {4, 3}, {6, 6}, {3, 6}})
        level.GridInit[size_t(hole.X)][size_t(hole.Y)] = {};
    GridView& grid = Open(level);

    auto cornerAt = [&](int x, int y) -> std::string {
        bool downRight = grid.IsNeighborExist({x, y}, {}), upRight = grid.IsNeighborExist({x, y}, {0, -1});
        bool downLeft = grid.IsNeighborExist({x, y}, {-1, 0}), upLeft = grid.IsNeighborExist({x, y}, {-1, -1});
        int count = downRight + upRight + downLeft + upLeft;
        bool isOdd = count == 1;  // else the one that is missing
        if (count % 2)
            return (upRight == isOdd        ? "UpRight"
                       : upLeft == isOdd    ? "UpLeft"
                       : downRight == isOdd ? "DownRight"
                                            : "DownLeft") +
                   std::string(isOdd ? "Corner" : "ReverseCorner");
        if (count != 2) return "";
        if (downRight == upLeft) return downRight ? "CrossCorner" : "CrossReverseCorner";
        if (downRight == downLeft) return downRight ? "UpHorizontalBridge" : "DownHorizontalBridge";
        return downRight ? "LeftVerticalBridge" : "RightVerticalBridge";
    };
    std::vector<std::string> expected, placed;
    std::set<std::string> kinds;
    for (int x = 0; x <= grid.Width(); ++x)
        for (int y = 0; y <= grid.Height(); ++y)
        {
            if (grid.IsNeighborExist({x, y}, {}))
                for (auto [side, step] : {std::pair("UpBorder", Vector2Int{0, -1}), {"DownBorder", {0, 1}},
                         {"LeftBorder", {-1, 0}}, {"RightBorder", {1, 0}}})
                    if (!grid.IsNeighborExist({x, y}, step)) expected.push_back(side);
            if (std::string corner = cornerAt(x, y); !corner.empty())
            {
                expected.push_back(corner);
                kinds.insert(corner);
            }
        }
    for (SceneObject* border : grid.Owner().Child("Grid-Border")->Children()) placed.push_back(border->Name);
    EXPECT_EQ(placed, expected);
    EXPECT_EQ(kinds.size(), 14u);  // the board has them all

    EXPECT_EQ(GetFirstRowInColumn(grid, 0), 2);
    EXPECT_EQ(GetLastRowInColumn(grid, 6), 5);
    EXPECT_EQ(GetFirstColumnInRow(grid, 0), 1);
    EXPECT_EQ(GetLastColumnInRow(grid, 6), 5);
    std::vector<std::string> masks;
    for (SceneObject* object : grid.Owner().Child("Grid-Background")->Children())
        if (object->Name.starts_with("ColumnMask")) masks.push_back(object->Name);
    EXPECT_EQ(masks, (std::vector<std::string>{"ColumnMask 0-0", "ColumnMask 1-6"}));
}
