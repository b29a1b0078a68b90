#include "Gameplay/BoardWorld.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/Visual/Obstacles/HoneyView.h"
#include "Gameplay/Visual/Obstacles/ShelfViewController.h"

using namespace Core;
using enum ShelfPart;

namespace
{
struct JoinedViewTests : BoardWorld
{
    using Parts = std::array<ShelfPart, 4>;
    static Parts PartsOf(const JoinedView& view) { return {view.Part(0), view.Part(1), view.Part(2), view.Part(3)}; }
    Parts Honey(Vector2Int at) { return PartsOf(*Grid->GetCell(at)->Top()->Owner().FindInChildren<HoneyView>()); }

    std::vector<ShelfView*> Outlines() { return Project->Get<SceneTree>().Root().AllInChildren<ShelfView>(); }
};

TEST_F(JoinedViewTests, HoneyHasOneOutlineThatClosesWhereACellGoes)
{
    Open("1");
    for (Vector2Int at : {Vector2Int{0, 0}, {1, 0}, {0, 1}, {2, 2}, {3, 3}}) Grid->CreatePiece(PieceId::Honey, at);
    Step(2);
    EXPECT_EQ(Honey({0, 0}),
        (Parts{TopLeftCorner, TopRightBridgeHorizontal, DownLeftBridgeVertical, DownRightCornerReverse}));
    EXPECT_EQ(Honey({2, 2}), (Parts{TopLeftCorner, TopRightCorner, DownLeftCorner, DownRightCrossCorner}));
    EXPECT_EQ(Honey({3, 3})[0], TopLeftCrossCorner);

    Grid->CreatePiece(PieceId::Honey, {1, 1});
    Step(2);
    EXPECT_EQ(Honey({0, 0})[3], DownRightFill);
    EXPECT_EQ(
        Honey({1, 1}), (Parts{TopLeftFill, TopRightBridgeVertical, DownLeftBridgeHorizontal, DownRightCrossCorner}));

    Grid->GetCell(1, 0)->Top()->IsDestroyed = true;  // it still dissolves
    Grid->GetCell(1, 0)->Top()->Owner().FindInChildren<HoneyView>()->PublishHoneyChanged();
    Step(2);
    EXPECT_EQ(Honey({0, 0}), (Parts{TopLeftCorner, TopRightCorner, DownLeftBridgeVertical, DownRightBridgeVertical}));
    EXPECT_EQ(Log.Faults(), "");
}

TEST_F(JoinedViewTests, SoilCrumblesFromWhereItWasHitAndShelvesStandToTheEnd)
{
    Open("1");
    auto create = [&](PieceId root, PieceId child) {
        for (int x = 1; x <= 3; ++x)
            for (int y = 1; y <= 3; ++y) Grid->DestroyPiece(Grid->GetCell(x, y)->Middle());
        PieceViewHandle owner = Grid->CreatePiece(root, {1, 1});
        for (int x = 1; x <= 3; ++x)
            for (int y = 1; y <= 3; ++y)
                Grid->CreatePiece(child, {x, y}, PieceInstanceId::None, {}, false, owner.InstanceId);
        Step(3);
        return owner;
    };
    auto there = [&] { return std::ranges::count(Outlines(), false, &ShelfView::Destroyed); };

    PieceViewHandle shelf = create(PieceId::ShelfParent, PieceId::ShelfChild);
    ASSERT_EQ(there(), 9);
    Grid->DestroyPiece(Grid->GetCell(1, 1)->Middle());
    Step();
    EXPECT_EQ(there(), 9);
    for (ShelfView* view : Outlines())
        if (view->Coord == Vector2Int{2, 1})
            EXPECT_EQ(PartsOf(*view),
                (Parts{TopLeftBridgeHorizontal, TopRightBridgeHorizontal, DownLeftFill, DownRightFill}));
    Grid->DestroyPiece(shelf);  // the board is made anew
    Step(2);
    EXPECT_EQ(Outlines().size(), 0u);

    PieceViewHandle soil = create(PieceId::Soil, PieceId::SoilChild);
    ASSERT_EQ(there(), 9);
    soil->HitedChild = {Grid->GetCell(3, 3)->Middle().InstanceId, PieceView::NoCell};  // off the board already
    soil->IsDestroyed = true;
    Task<> crumbling = soil->AnimationController()->Play(PieceAnimation::Destroy);
    std::vector<ptrdiff_t> left;
    ASSERT_TRUE(StepUntil(
        [&] {
            if (there() < 9 && (left.empty() || left.back() != there())) left.push_back(there());
            return !crumbling.IsPending();
        },
        0.5));
    EXPECT_EQ(left, (std::vector<ptrdiff_t>{8, 6, 3, 0})) << "ring after ring, and the animation waits for the last";
    EXPECT_EQ(Log.Faults(), "");
}
}  // namespace
