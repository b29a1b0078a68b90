#include "App/GameWorld.h"
#include "Board/Matching/HintCoordinate.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Image.h"
#include "Gameplay/UI/GameplayCoreInstaller.h"
#include "Gameplay/UI/InputController.h"

struct InputTests : GameWorld
{
    GridView* Board = nullptr;
    InputController* Input = nullptr;
    std::string Heard;  // what the board model was asked for

    void SetUp() override
    {
        GameWorld::SetUp();
        Board = &OpenLevel(1);
        Input = Find<InputController>();
        Board->Services().GridController.LogicCalculated.Subscribe(
            Running->Project().Closing(), [this](const Core::HistoryStep& step) {
                Heard = step.From == step.To ? "tap " + step.From.ToString()
                                             : step.From.ToString() + " to " + step.To.ToString();
            });
    }

    // In cells from the middle of a cell, y upwards.
    Vector2 PixelOf(Vector2Int cell, Vector2 way = {})
    {
        return Get<Screen>().Main()->ToScreen(
            Board->GetWorldPosition(cell, Core::PieceLayer::Middleground) + Vector3(way * Board->CellSize()));
    }
    SceneObject& CoverRightHalf()
    {
        auto& tree = Get<SceneTree>();
        SceneObject& canvas = tree.Make(Running->Project(), tree.Root(), "Cover");
        canvas.Add<::Rectangle>();
        canvas.Add<Canvas>();
        SceneObject& cover = tree.Make(Running->Project(), canvas, "Picture");
        cover.Add<::Rectangle>().SetAnchors({0.5f, 0}, {1, 1});
        cover.Get<::Rectangle>().SetSizeDelta({0, 0});
        cover.Get<::Rectangle>().SetAnchoredPosition({Canvas::Width * 0.05f, 0});
        cover.Add<Image>();
        return canvas;
    }
    std::string Drag(Vector2Int from, Vector2 way, int framesHeld = 3)
    {
        auto& pointer = Get<Pointer>();
        Heard.clear();
        pointer.Press(PixelOf(from));
        Step(framesHeld);
        pointer.MoveTo(PixelOf(from, way));
        Step(framesHeld);
        pointer.Release();
        Step(4);
        StepUntil([&] { return !Board->Moving; });
        return Heard;
    }
};

TEST_F(InputTests, TurnsFingersIntoMoves)
{
    EXPECT_EQ(Drag({3, 3}, {}), "tap (3, 3)");
    EXPECT_EQ(Drag({3, 3}, {0.12f, 0.1f}), "tap (3, 3)");  // a finger is never quite still
    EXPECT_EQ(Drag({3, 3}, {0.4f, 0.1f}), "(3, 3) to (4, 3)");
    EXPECT_EQ(Drag({3, 3}, {-0.4f, 0.1f}), "(3, 3) to (2, 3)");
    EXPECT_EQ(Drag({3, 3}, {0.1f, 0.4f}), "(3, 3) to (3, 2)");  // rows count downwards
    EXPECT_EQ(Drag({3, 3}, {0.1f, -0.4f}), "(3, 3) to (3, 4)");
    EXPECT_EQ(Drag({3, 3}, {0.8f, 0}, 0), "(3, 3) to (4, 3)");  // a flick within one frame
}

TEST_F(InputTests, ATapStaysWithAPieceThatFallsAway)
{
    std::vector<Core::HintCoordinate> hints;
    Board->Services().GridController.GetHint(hints);
    Board->Swap(hints.front().PieceToMove, hints.front().Coordinates.back());
    PieceViewHandle falling;
    auto isFalling = [&](const auto& cell) {
        falling = cell->Middle();
        return falling && falling->IsMovingByFill;
    };
    ASSERT_TRUE(StepUntil([&] { return std::ranges::any_of(Board->GetCells(), isFalling); }));
    auto& pointer = Get<Pointer>();
    const Vector3 pressed = falling->Owner().Position();
    pointer.Press(Get<Screen>().Main()->ToScreen(pressed));
    ASSERT_TRUE(StepUntil([&] { return pressed.Y - falling->Owner().Position().Y > Board->CellSize(); }, 0.3));
    const Vector2Int cell = falling->Coord();
    Heard.clear();
    pointer.Release();
    Step(4);
    EXPECT_EQ(Heard, "tap " + cell.ToString());
}

// Boosters let go of their targets, dialogs close: no move may come of it when the finger has long gone.
TEST_F(InputTests, APressThatCameToNothingIsForgotten)
{
    auto& locked = Get<SceneTree>().First<GameplayCoreInstaller>()->Level()->Get<VisualLockedPieces>();
    locked.Lock({}, {4, 3});
    EXPECT_EQ(Drag({3, 3}, {0.8f, 0}), "");
    locked.Unlock({});
    Step(4);
    EXPECT_EQ(Heard, "");
}

TEST_F(InputTests, APressWhileNothingCountsDoesNotDragThePieceBefore)
{
    auto& pointer = Get<Pointer>();
    pointer.Press(PixelOf({3, 3}));
    Step(3);
    {
        const TouchBlock block(&Get<LoadingPanel>());
        pointer.Release();
        Step(3);
        pointer.Press(PixelOf({5, 3}));
        Step(3);
    }
    Step(4);
    EXPECT_EQ(Heard, "");
}

// Another window may come to the front while the player still thinks.
TEST_F(InputTests, APressThatWasBrokenOffIsNoTap)
{
    auto& pointer = Get<Pointer>();
    pointer.Press(PixelOf({3, 3}));
    Step(30);
    pointer.LoseFocus();
    Step(4);
    EXPECT_EQ(Heard, "");
}

// It would set off a booster, and take a move.
TEST_F(InputTests, TheSecondTapOnADialogThatClosesIsNoMove)
{
    SceneObject& dialog = CoverRightHalf();
    dialog.Child("Picture")->Add<Button>();
    Step(2);
    Drag({5, 3}, {});
    dialog.Destroy();
    Step(2);
    EXPECT_EQ(Drag({5, 3}, {}), "");
    EXPECT_EQ(Drag({5, 3}, {0.4f, 0}), "(5, 3) to (6, 3)");
    Step(30);
    EXPECT_EQ(Drag({5, 3}, {}), "tap (5, 3)");
}

TEST_F(InputTests, RefusesWhatMayNotBeTouched)
{
    {
        const TouchBlock block(&Get<LoadingPanel>());
        EXPECT_EQ(Drag({3, 3}, {}), "");
    }

    Input->ForceBlocked = true;
    EXPECT_EQ(Drag({3, 3}, {}), "");
    Input->ForceBlocked = false;

    Input->RejectSwapMode = true;
    EXPECT_EQ(Drag({3, 3}, {0.4f, 0}), "");
    EXPECT_EQ(Drag({3, 3}, {}), "tap (3, 3)");
    Input->RejectSwapMode = false;

    SceneObject& canvas = CoverRightHalf();
    Step(2);
    EXPECT_EQ(Drag({5, 3}, {}), "");
    EXPECT_EQ(Drag({3, 3}, {0.8f, 0}), "");
    EXPECT_EQ(Drag({3, 3}, {-0.8f, 0}), "(3, 3) to (2, 3)");
    canvas.Destroy();
    Step(2);
    EXPECT_EQ(Drag({5, 3}, {}), "tap (5, 3)");
    EXPECT_EQ(Errors(), "");
}
