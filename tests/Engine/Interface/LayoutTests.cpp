#include "Stage.h"

namespace
{
using LayoutOf = Stage;

TEST_F(LayoutOf, RectanglesFollowTheirAnchors)
{
    Rectangle& outer = Make("Outer", Sheet, {1000, 600});
    struct Case
    {
        Vector2 Min, Max, Pivot, Position, Delta, Size, Place;
    };
    for (const Case& c : {
             Case{{0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {10, 20}, {100, 50}, {100, 50}, {10, 20}},
             {{0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {-40, -20}, {960, 580}, {0, 0}},
             {{0, 1}, {1, 1}, {0.5f, 1}, {0, -30}, {0, 100}, {1000, 100}, {0, 270}},
             {{1, 0}, {1, 0}, {1, 0}, {-5, 5}, {80, 80}, {80, 80}, {495, -295}},
             {{0, 0}, {0.5f, 1}, {0, 0.5f}, {0, 0}, {0, 0}, {500, 600}, {-500, 0}},
         })
    {
        Rectangle& inner = Make("Inner", outer.Owner(), c.Delta);
        inner.SetAnchors(c.Min, c.Max);
        inner.SetPivot(c.Pivot);
        inner.SetAnchoredPosition(c.Position);
        EXPECT_EQ(inner.Size(), c.Size);
        EXPECT_EQ(Vector2(inner.Owner().LocalPosition()), c.Place);

        outer.SetSizeDelta({1200, 800});
        EXPECT_EQ(inner.AnchoredPosition(), c.Position) << "it moves with its anchors at once";
        inner.Owner().SetLocalPosition({7, 8});
        outer.SetSizeDelta({1000, 600});
        outer.SetSizeDelta({1200, 800});
        EXPECT_EQ(Vector2(inner.Owner().LocalPosition()), (Vector2{7, 8})) << "a place written directly counts";
        outer.SetSizeDelta({1000, 600});
    }

    Rectangle& corners = Make("Corners", outer.Owner(), {100, 100});
    corners.SetOffsetMin({-10, -20});
    corners.SetOffsetMax({30, 60});
    EXPECT_EQ(corners.Size(), (Vector2{40, 80}));
    EXPECT_EQ(corners.AnchoredPosition(), (Vector2{10, 20}));
}

TEST_F(LayoutOf, MovingToAnotherParentKeepsTheAnchoredPlaceOrTheWorldsPlace)
{
    Rectangle& small = Make("Small", Sheet, {100, 100}, {-300, 0});
    Rectangle& large = Make("Large", Sheet, {600, 600}, {200, 0});
    Rectangle& item = Make("Item", small.Owner(), {10, 10});
    item.SetAnchors({1, 1}, {1, 1});
    item.SetAnchoredPosition({-5, -5});
    item.Owner().SetParent(large.Owner());
    EXPECT_EQ(item.AnchoredPosition(), (Vector2{-5, -5}));
    EXPECT_EQ(Vector2(item.Owner().LocalPosition()), (Vector2{295, 295}));
    const Vector2 place = item.Owner().Position();
    item.Owner().SetParent(small.Owner(), true);
    EXPECT_EQ(Vector2(item.Owner().Position()), place);
}

TEST_F(LayoutOf, CanvasFollowsTheScreen)
{
    auto& sheet = Sheet.Get<Rectangle>();
    Rectangle& bar = Make("Bar", Sheet, {0, 100});
    bar.SetAnchors({0, 1}, {1, 1});
    Shown.SetSize({720, 1440});
    Loop.Step(0.02);
    EXPECT_EQ(sheet.Size(), (Vector2{1080, 2160}));
    EXPECT_FLOAT_EQ(Sheet.Get<Canvas>().Scale(), 2.0f / 3);
    EXPECT_EQ(bar.Size(), (Vector2{1080, 100}));
    EXPECT_EQ(Vector2(bar.Owner().Position()), (Vector2{360, 1440})) << "places are pixels";

    Shown.SetSize({1920, 720});
    Loop.Step(0.02);
    EXPECT_EQ(sheet.Size(), (Vector2{5120, 1920})) << "a wide screen shows all of a phone's height";
    Shown.SetSize({720, 1440});
    Loop.Step(0.02);

    SceneObject& eye = Tree.Make(*Scene, Tree.Root(), "Camera");
    eye.Add<Camera>().HalfHeight = 12;
    eye.SetPosition({3, 4});
    Sheet.Get<Canvas>().Through = eye.Get<Camera>();
    Loop.Step(0.02);
    EXPECT_EQ(Vector2(bar.Owner().Position()), (Vector2{3, 16})) << "or units in front of its camera";
    MakeTouchable("Corner", Sheet, {100, 100}, {-490, -1030});
    ASSERT_EQ(Finger.HitAll({10, 10}).size(), 1u);
    EXPECT_NEAR(ToInside(*Finger.HitAll({10, 10}).front(), {0, 0}).X, -50, 0.01f);
}

std::string PlacesOf(const SceneObject& group)
{
    std::string places;
    for (const SceneObject* child : group.Children())
    {
        const auto& rectangle = child->Get<Rectangle>();
        const Vector2 corner = rectangle.OffsetMin() + Vector2{0, rectangle.Size().Y};
        places += Format("{0},{1} {2}x{3}; ", corner.X, 0 - corner.Y, rectangle.Size().X, rectangle.Size().Y);
    }
    return places;
}

TEST_F(LayoutOf, StacksPutChildrenInARow)
{
    struct Case
    {
        const char* What;
        std::function<void(RowLayout&)> Set;
        const char* Places;
    };
    for (const Case& c : {
             Case{"plain", [](RowLayout&) {}, "0,0 100x50; 100,0 200x80; 300,0 60x20; "},
             {"spaced in the middle",
                 [](RowLayout& row) {
                     row.Spacing = 20;
                     row.Align = Alignment::Centre;
                 },
                 "100,75 100x50; 220,60 200x80; 440,90 60x20; "},
             {"from the other end",
                 [](RowLayout& row) {
                     row.Reversed = true;
                     row.Edges = {10, 10, 5, 5};
                     row.Align = Alignment::BottomRight;
                 },
                 "490,145 100x50; 290,115 200x80; 230,175 60x20; "},
             {"sharing the room",
                 [](RowLayout& row) {
                     row.Share = row.Stretch = true;
                     row.Edges = {0, 0, 10, 0};
                 },
                 "0,10 200x190; 200,10 200x190; 400,10 200x190; "},
         })
    {
        SceneObject& group = Make("Row", Sheet, {600, 200}).Owner();
        auto& row = group.Add<RowLayout>();
        for (Vector2 size : {Vector2{100, 50}, Vector2{200, 80}, Vector2{60, 20}}) Make("Item", group, size);
        c.Set(row);
        Rebuild(&row);
        EXPECT_EQ(PlacesOf(group), c.Places) << c.What;
    }
}

TEST_F(LayoutOf, GridsFillCellsFromTheirCorner)
{
    struct Case
    {
        const char* What;
        std::function<void(GridLayout&)> Set;
        const char* Places;
    };
    for (const Case& c : {
             Case{"as many as fit", [](GridLayout&) {}, "0,0 100x50; 110,0 100x50; 0,60 100x50; "},
             {"fixed rows, by columns",
                 [](GridLayout& grid) {
                     grid.Rows = 2;
                     grid.StartAxis = Direction::Vertical;
                 },
                 "0,0 100x50; 0,60 100x50; 110,0 100x50; "},
             {"from the lower right",
                 [](GridLayout& grid) {
                     grid.StartCorner = GridCorner::LowerRight;
                     grid.Align = Alignment::BottomRight;
                 },
                 "140,150 100x50; 30,150 100x50; 140,90 100x50; "},
             {"one column",
                 [](GridLayout& grid) {
                     grid.Columns = 1;
                     grid.Align = Alignment::Top;
                 },
                 "70,0 100x50; 70,60 100x50; 70,120 100x50; "},
         })
    {
        SceneObject& group = Make("Grid", Sheet, {240, 200}).Owner();
        auto& grid = group.Add<GridLayout>();
        grid.CellSize = {100, 50};
        grid.Spacing = {10, 10};
        for (int i = 0; i < 3; ++i) Make("Item", group, {1, 1});
        c.Set(grid);
        Rebuild(&grid);
        EXPECT_EQ(PlacesOf(group), c.Places) << c.What;
    }
}

TEST_F(LayoutOf, GroupsFollowWhatChangesInThem)
{
    SceneObject& column = Make("Column", Sheet, {400, 100}).Owner();
    column.Add<ColumnLayout>().Spacing = 10;
    column.Add<FitToContent>().Width = false;
    SceneObject& row = Make("Row", column, {400, 10}).Owner();
    row.Add<RowLayout>();
    Rectangle& first = Make("First", row, {50, 30});
    Rectangle& second = Make("Second", column, {70, 40});
    auto height = [&] { return column.Get<Rectangle>().Size().Y; };

    Loop.Step(0.02);
    EXPECT_EQ(height(), 80);
    first.SetHeight(60);
    EXPECT_EQ(height(), 80) << "once a frame";
    Loop.Step(0.02);
    EXPECT_EQ(height(), 110);
    second.Owner().SetActive(false);
    Loop.Step(0.02);
    EXPECT_EQ(height(), 60);
    second.Owner().SetActive(true);
    second.Owner().Add<LayoutItem>().Ignored = true;
    Rebuild(first);
    EXPECT_EQ(height(), 60) << "it keeps out";
    first.Owner().Destroy();
    Loop.Step(0.02);
    EXPECT_EQ(height(), 0);

    column.Get<ColumnLayout>().SetEnabled(false);
    second.SetAnchoredPosition({5, 5});
    Loop.Step(0.02);
    EXPECT_EQ(second.AnchoredPosition(), (Vector2{5, 5}));
}

TEST_F(LayoutOf, TextsMakeRoomForThemselves)
{
    SceneObject& row = Make("Row", Sheet, {900, 100}).Owner();
    row.Add<RowLayout>();
    SceneObject& label = Make("Label", row, {10, 10}).Owner();
    auto& text = label.Add<Text>();
    text.Value = "Play";
    Rectangle& after = Make("After", row, {20, 20});
    Rebuild(after);
    const float width = label.Get<Rectangle>().Size().X;
    EXPECT_GE(width, text.Measure().X);
    EXPECT_FLOAT_EQ(after.OffsetMin().X, width);
    text.Value = "Play again";
    Loop.Step(0.02);
    EXPECT_GT(label.Get<Rectangle>().Size().X, width * 1.5f);
    EXPECT_FLOAT_EQ(text.Box.X, label.Get<Rectangle>().Size().X);
    EXPECT_EQ(text.LineStarts().size(), 1u);
}

// Counts how often it is laid out.
struct Counted : RowLayout
{
    int Times = 0;
    void Arrange(Direction along) override
    {
        ++Times;
        RowLayout::Arrange(along);
    }
};

TEST_F(LayoutOf, RunsOnlyForWhatChanged)
{
    Scene->Get<ComponentTypes>().Add<Counted>();
    SceneObject &still = Make("Still", Sheet, {100, 100}).Owner(), &moving = Make("Moving", Sheet, {100, 100}).Owner();
    auto &a = still.Add<Counted>(), &b = moving.Add<Counted>();
    Make("Item", still, {10, 10});
    Rectangle& item = Make("Item", moving, {10, 10});
    Loop.Step(0.02);
    a.Times = b.Times = 0;
    for (int i = 0; i < 5; ++i)
    {
        item.SetWidth(float(20 + i));
        Loop.Step(0.02);
    }
    EXPECT_EQ(a.Times, 0);
    EXPECT_EQ(b.Times, 10) << "once across and once down each frame";
}
}  // namespace
