/*
 * Tests the pagers and the item boards of the gallery on a bare toolkit stage. The Make of each
 * fixture builds the object from JSON, into which a test puts the fields it is about. The test
 * then moves the finger or calls the part, steps the clock and compares places. Fields are pasted
 * behind others, so they start with a comma.
 */
#include "App/Gallery/Parts/Lists/ItemBoard.h"
#include "App/Gallery/Parts/Lists/ScrollSnap.h"
#include "App/Gallery/Parts/Parts.h"
#include "Common/Toolkit/Stage.h"

namespace
{
struct GalleryStage : ToolkitStage
{
    // Makes the type names of the gallery's parts known, without which the JSON below could not
    // name them.
    GalleryStage() { AddGalleryParts(Types); }
};

// ---- pagers: pages of 400 units ----

struct Pagers : GalleryStage
{
    // The pages reported since Make returned, in order.
    std::vector<int> Told;

    // The content is three pages long whatever the number of items, and is pinned to the edge
    // where its first page lies: left, right for Right_Left, or top. In a view of 400 units this
    // puts page 0 at X = -200 and page 1 at -600; downwards it is Y = 200 and 600.
    template <class Snap> Snap& Make(std::string fields, int items = 3)
    {
        bool across = std::same_as<Snap, HorizontalScrollSnap>;
        std::string size = across ? "[1200, 400]" : "[400, 1200]", anchor = !across ? "[0.5, 1]"
                                                                            : fields.find("Right_Left") != fields.npos
                                                                                ? "[1, 0.5]"
                                                                                : "[0, 0.5]";
        SceneObject& object = Copy(
            R"({"name": "View", "components": [{"type": "Rectangle", "SizeDelta": [400, 400]}, {"type": "Image"},
            {"type": "ScrollView", "Content": "Content"}, {"type": ")" +
            std::string(across ? "Horizontal" : "Vertical") +
            R"(ScrollSnap", "ScreensContainer": "Content", "needWait": false)" + fields +
            R"(}], "children": [{"name": "Content",
            "components": [{"type": "Rectangle", "AnchorMin": )" +
            anchor + R"(, "AnchorMax": )" + anchor + R"(, "Pivot": )" + anchor + R"(, "SizeDelta": )" + size + "}]}]}");
        Snap& snap = object.Get<Snap>();
        snap.OnSelectedIndexChanged = [this](int page) { Told.push_back(page); };
        snap.Screens = items;
        snap.StartExecute().Forget();
        Step(0.1);
        // Starting may report a page too, which the tests do not want to count.
        Told.clear();
        return snap;
    }
    Vector2 PlaceOf(ScrollSnap& snap) { return snap.ScreensContainer->Owner().LocalPosition(); }
    // Moves in ten equal steps and then leaves 0.8 seconds for the page to slide into place.
    void Drag(Vector2 by)  // slowly, then held still
    {
        Finger.Press({540, 960});
        for (int i = 1; i <= 10; ++i)
        {
            Finger.MoveTo(Vector2{540, 960} + by * (float(i) / 10));
            Step();
        }
        Finger.Release();
        Step(0.8);
    }
};

TEST_F(Pagers, GoToTheNearestPageOrOneOnWhenPulledFarEnough)
{
    struct Case
    {
        const char* Fields;
        float By;
        int Page;
    };
    // 60 units are too few to turn the page, while 150 are enough, though less than half a page.
    // 350 still turn just one. Pulling back from the first page does nothing, Right_Left mirrors
    // the directions, and a moveThreshold of 180 makes 150 too few.
    for (const Case& c :
        {Case{"", -60, 0}, {"", -150, 1}, {"", -350, 1}, {"", 150, 0}, {R"(, "direction": "Right_Left")", 150, 1},
            {R"(, "direction": "Right_Left")", -150, 0}, {R"(, "moveThreshold": 180)", -150, 0}})
    {
        auto& snap = Make<HorizontalScrollSnap>(c.Fields);
        float first = PlaceOf(snap).X;
        Drag({c.By, 0});
        EXPECT_EQ(snap.SelectedIndex(), c.Page) << c.Fields << c.By;
        EXPECT_EQ(Told, std::vector{c.Page}) << "also when it stays";
        EXPECT_NEAR(std::abs(PlaceOf(snap).X - first), 400 * c.Page, 0.01) << c.Fields << c.By;
        // Removed at once, or the next pager would lie on top of this one under the same finger.
        snap.Owner().DestroyNow();
    }
    auto& down = Make<VerticalScrollSnap>(R"(, "overridePosValue": -200)");
    Drag({0, 150});
    EXPECT_EQ(down.SelectedIndex(), 1);
    EXPECT_NEAR(PlaceOf(down).Y, 600, 0.01);
}

TEST_F(Pagers, FollowCodeAndThenTheFinger)
{
    // Seven items in rows of three need three pages, so Screens turns from 7 into 3, and the
    // starting page 99 is cut to the last one, 2.
    auto& snap = Make<HorizontalScrollSnap>(R"(, "rowCount": 3, "StartingScreen": 99)", 7);
    EXPECT_EQ(snap.Screens, 3);
    EXPECT_EQ(snap.SelectedIndex(), 2);  // no page lies further
    // The target is an item here, not a page: item 4 is on page 4 / 3 = 1.
    snap.SetTarget(4);
    EXPECT_EQ(snap.SelectedIndex(), 1);
    snap.SetTarget(9);  // there is none
    Step();
    Finger.Press({540, 960});
    // A whole page within two frames, while the slide to the target is under way.
    Finger.MoveTo({140, 960});
    Step(2.0 / 60);
    Finger.Release();
    Step(1);
    EXPECT_EQ(snap.SelectedIndex(), 1) << "a finger does not stop what code has just asked for";
    EXPECT_NEAR(PlaceOf(snap).X, -600, 0.01);
    snap.SetTargetImmidiate(0);
    EXPECT_NEAR(PlaceOf(snap).X, -200, 0.01);
    Drag({-350, 0});
    EXPECT_EQ(snap.SelectedIndex(), 1);

    auto& down = Make<VerticalScrollSnap>(R"(, "colCount": 3)", 7);
    // Unlike rowCount above, colCount does not turn 4 into page 1: the pager ends on its last
    // page, 2.
    down.SetTarget(4);
    EXPECT_EQ(down.SelectedIndex(), 2);
}

TEST_F(Pagers, NeverRestBetweenTwoPages)
{
    auto& snap = Make<HorizontalScrollSnap>(R"(, "slideTime": 0.2)");
    snap.SetTarget(1);
    Step(0.3);  // there, but the finger is still locked out
    // Pulls 240 units to the left in three frames and leaves the finger down.
    auto pull = [this] {
        Finger.Press({540, 960});
        for (float x : {500.0f, 420.0f, 300.0f})
        {
            Finger.MoveTo({x, 960});
            Step();
        }
    };
    pull();
    Finger.Release();
    Step(1);
    // Which page it is does not matter here, just that the content lies exactly on the one
    // selected.
    EXPECT_NEAR(PlaceOf(snap).X, -200 - 400 * float(snap.SelectedIndex()), 0.01);

    snap.SetTargetImmidiate(1);
    pull();
    // Proves that the content has left its page at -600, as the rest would show nothing otherwise.
    EXPECT_LT(PlaceOf(snap).X, -650);
    // The finger is lifted while the pager is off, so it gets no release to react to. Shown again,
    // it must go back to its page by itself.
    snap.Owner().SetActive(false);  // a level begins
    Finger.Release();
    Step(0.1);
    snap.Owner().SetActive(true);
    Step(0.1);
    EXPECT_NEAR(PlaceOf(snap).X, -600, 0.01);
}

// ---- boards of items ----

struct Boards : GalleryStage
{
    // The board has no items yet. SetItem gives it the pattern, 80 wide and 100 high, that AddItem
    // copies.
    ItemBoard& Make(const std::string& fields)
    {
        auto& board = Copy(
            R"({"name": "Board", "components": [{"type": "Rectangle", "SizeDelta": [400, 400]}, {"type": "ScrollView", "Content": "Content"},
            {"type": "ItemBoard", "sliderScrollRect": "", "sliderBoardContent": "Content")" +
            fields + R"(}], "children": [{"name": "Content", "components": [{"type": "Rectangle"}]}]})")
                          .Get<ItemBoard>();
        board.SetItem(Read(R"({"name": "Item", "components": [{"type": "Rectangle", "SizeDelta": [80, 100]}]})"));
        return board;
    }
    static Vector2 PlaceOf(SceneObject* item) { return item->Get<Rectangle>().AnchoredPosition(); }
};

TEST_F(Boards, PutItemsOneBehindTheOther)
{
    auto& board = Make(R"(, "overrideFirstItemPos": 20, "gapSpaceSize": 10, "overrideLastItemPos": 30)");
    board.RefreshItems();
    // With no items the space at both ends does not count either.
    EXPECT_EQ(board.Content()->SizeDelta(), (Vector2{0, 0}));
    SceneObject *a = board.AddItem(), *b = board.AddItem();
    board.RefreshItems();
    // Places are those of the middles: 20 + 50 = 70 for the first, and 20 + 100 + 10 + 50 = 180
    // for the second. The content is 20 + 100 + 10 + 100 + 30 = 260 long.
    EXPECT_EQ(PlaceOf(a), (Vector2{0, -70}));
    EXPECT_EQ(PlaceOf(b), (Vector2{0, -180}));
    EXPECT_EQ(board.Content()->SizeDelta(), (Vector2{0, 260}));

    EXPECT_EQ(PlaceOf(board.AddItem()), (Vector2{0, -290}));  // behind the last one at once
    EXPECT_EQ(board.Content()->SizeDelta(), (Vector2{0, 370}));

    board.Content()->Owner().Children().back()->DestroyNow();
    b->SetActive(false);
    board.RefreshItems();
    EXPECT_EQ(PlaceOf(a), (Vector2{0, -70}));
    // A hidden item takes up no length, but the gap before it stays: 20 + 100 + 10 + 30 = 160.
    EXPECT_EQ(board.Content()->SizeDelta(), (Vector2{0, 160}));

    b->SetActive(true);
    board.RefreshItems(true);  // they slide, and the content follows when they are there
    Step(0.4);
    EXPECT_EQ(PlaceOf(b), (Vector2{0, -180}));
    EXPECT_EQ(board.Content()->SizeDelta(), (Vector2{0, 260}));
    board.DeleteAllItems();
    EXPECT_TRUE(board.Content()->Owner().Children().empty());

    board.SetCount(3);
    // The length must leave out the item that is about to go, although it is still among the
    // children.
    board.SetCount(2);  // the third one is still there until the frame ends
    EXPECT_EQ(board.Content()->SizeDelta(), (Vector2{0, 260}));
}

TEST_F(Boards, LeaveGridsToTheLayout)
{
    // Goes through the nine alignments. The content gets anchors and pivot at the same point, so
    // it sits there without an offset, whatever its size.
    for (auto [x, across] : {std::pair("Left", 0.0f), {"Center", 0.5f}, {"Right", 1.0f}})
        for (auto [y, up] : {std::pair("Top", 1.0f), {"Middle", 0.5f}, {"Down", 0.0f}})
        {
            auto& board =
                Make(Format(R"(, "colLimit": 3, "horizontalAlignment": "{0}", "verticalAlignment": "{1}")", x, y));
            board.RefreshItems();
            const Vector2 point{across, up};
            EXPECT_EQ(board.Content()->AnchorMin(), point);
            EXPECT_EQ(board.Content()->AnchorMax(), point);
            EXPECT_EQ(board.Content()->Pivot(), point);
            EXPECT_EQ(board.Content()->AnchoredPosition(), (Vector2{0, 0}));
        }

    auto& board = Make(R"(, "colLimit": 3, "gapSpaceSize": 10, "horizontalDirection": "Right_Left")");
    std::vector<SceneObject*> items;
    for (int i = 0; i < 5; ++i) items.push_back(board.AddItem());
    board.RefreshItems();
    // Five items in columns of three make two rows: 3 * 80 + 2 * 10 = 260 wide and 2 * 100 + 10 =
    // 210 high.
    EXPECT_EQ(board.Content()->Size(), (Vector2{260, 210}));
    // Right_Left puts the first item to the right of the second. The fourth starts the next row,
    // below the first.
    EXPECT_GT(items[0]->Position().X, items[1]->Position().X);
    EXPECT_GT(items[0]->Position().Y, items[3]->Position().Y);
}
}  // namespace
