#include "Common/Controls/BaseBoard.h"
#include "Common/Controls/PopUp.h"
#include "Common/Controls/ScrollSnap.h"
#include "Common/Controls/TabController.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Dialogs/ToastView.h"
#include "Common/Toolkit/Stage.h"
#include "Common/Toolkit/TimeUtility.h"
#include "Engine/Interface/Group.h"

namespace
{
using Widgets = ToolkitStage;

// ---- pagers: pages of 400 units ----

struct Pagers : ToolkitStage
{
    std::vector<int> Told;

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
        Told.clear();
        return snap;
    }
    Vector2 PlaceOf(ScrollSnap& snap) { return snap.ScreensContainer->Owner().LocalPosition(); }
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
        snap.Owner().DestroyNow();
    }
    auto& down = Make<VerticalScrollSnap>(R"(, "overridePosValue": -200)");
    Drag({0, 150});
    EXPECT_EQ(down.SelectedIndex(), 1);
    EXPECT_NEAR(PlaceOf(down).Y, 600, 0.01);
}

TEST_F(Pagers, FollowCodeAndThenTheFinger)
{
    auto& snap = Make<HorizontalScrollSnap>(R"(, "rowCount": 3, "StartingScreen": 99)", 7);
    EXPECT_EQ(snap.Screens, 3);
    EXPECT_EQ(snap.SelectedIndex(), 2);  // no page lies further
    snap.SetTarget(4);
    EXPECT_EQ(snap.SelectedIndex(), 1);
    snap.SetTarget(9);  // there is none
    Step();
    Finger.Press({540, 960});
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
    down.SetTarget(4);
    EXPECT_EQ(down.SelectedIndex(), 2);
}

TEST_F(Pagers, NeverRestBetweenTwoPages)
{
    auto& snap = Make<HorizontalScrollSnap>(R"(, "slideTime": 0.2)");
    snap.SetTarget(1);
    Step(0.3);  // there, but the finger is still locked out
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
    EXPECT_NEAR(PlaceOf(snap).X, -200 - 400 * float(snap.SelectedIndex()), 0.01);

    snap.SetTargetImmidiate(1);
    pull();
    EXPECT_LT(PlaceOf(snap).X, -650);
    snap.Owner().SetActive(false);  // a level begins
    Finger.Release();
    Step(0.1);
    snap.Owner().SetActive(true);
    Step(0.1);
    EXPECT_NEAR(PlaceOf(snap).X, -600, 0.01);
}

// ---- lists that rest on a row: a view of 500 onto rows of 100 ----

struct RestingLists : ToolkitStage
{
    SceneObject& Make(const char* snap, int rows = 40)
    {
        std::string children;
        for (int i = 0; i < rows; ++i)
            children +=
                std::string(i ? "," : "") + R"({"components": [{"type": "Rectangle", "SizeDelta": [400, 100]}]})";
        return Copy(Format(
            R"({{"name": "View", "components": [{{"type": "Rectangle", "SizeDelta": [400, 500]}}, {{"type": "Image"}},
            {{"type": "ScrollView", "Content": "Content"}}{0}], "children": [{{"name": "Content", "components": [
            {{"type": "Rectangle", "AnchorMin": [0.5, 1], "AnchorMax": [0.5, 1], "Pivot": [0.5, 1]}},
            {{"type": "ColumnLayout"}}, {{"type": "FitToContent"}}], "children": [{1}]}}]}})",
            snap, children));
    }
    VerticalScrollSnap& Make() { return Make(R"(, {"type": "VerticalScrollSnap"})").Get<VerticalScrollSnap>(); }
    static float RowInTheMiddle(const ScrollSnap& list)
    {
        return (list.Owner().Child("Content")->LocalPosition().Y - 50) / 100;
    }
    void Pull(float by, int frames)
    {
        Finger.Press({540, 860});
        for (int i = 1; i <= frames; ++i)
        {
            Step();
            Finger.MoveTo({540, 860 + by * float(i) / float(frames)});
        }
        Step();
    }
    float Throw(const SceneObject& view, float by)
    {
        Pull(by, 5);
        Finger.Release();
        Step(4);
        return view.Child("Content")->LocalPosition().Y;
    }
};

TEST_F(RestingLists, OpenOnARowAndComeToRestOnOne)
{
    auto& list = Make();
    list.SetTargetImmidiate(10);
    Step();
    EXPECT_NEAR(RowInTheMiddle(list), 10, 0.001);
    for (auto [by, row] : {std::pair{40.f, 10}, {-130.f, 9}, {230.f, 11}})
    {
        Pull(by, 20);
        Step(0.5);  // held still: no throw
        Finger.Release();
        Step(1);
        EXPECT_NEAR(RowInTheMiddle(list), row, 0.001) << by;
    }
    Finger.Turn({0, -1}, {540, 960});
    Step(1);
    EXPECT_NEAR(RowInTheMiddle(list), 13, 0.001) << "a notch is two of these rows";
    for (int i = 0; i < 20; ++i)
    {
        Finger.Turn({0, -0.1f}, {540, 960});
        Step();
    }
    Step(1);
    EXPECT_NEAR(RowInTheMiddle(list), 17, 0.001) << "two notches, in the small steps of a touchpad";
    for (auto [height, middle] : {std::pair(700.f, 17.f), {400.f, 17.5f}, {60.f, 17.f}})
    {
        list.Owner().Get<Rectangle>().SetSizeDelta({400, height});
        Step();
        EXPECT_NEAR(RowInTheMiddle(list), middle, 0.001) << "whole rows as far as they fit: " << height;
    }
    list.Owner().Get<Rectangle>().SetSizeDelta({400, 400});
    Step();
    list.SetTarget(0);
    Step(1);
    EXPECT_NEAR(RowInTheMiddle(list), 1.5, 0.001) << "the list ends there";
}

TEST_F(RestingLists, AreThrownAsFarAsOthers)
{
    SceneObject& plain = Make("");
    const float far = Throw(plain, 250);
    plain.DestroyNow();
    auto& list = Make();
    EXPECT_NEAR(Throw(list.Owner(), 250), far, 100);
    EXPECT_GT(RowInTheMiddle(list), 8);
    EXPECT_NEAR(RowInTheMiddle(list), std::round(RowInTheMiddle(list)), 0.001);
}

TEST_F(RestingLists, AreStoppedByTheFingerAndGoOnWithoutIt)
{
    auto& list = Make();
    Pull(250, 5);
    Finger.Release();
    Step(0.2);
    Finger.Press({540, 960});
    Step();
    const float stopped = RowInTheMiddle(list);
    Step(1);
    EXPECT_EQ(RowInTheMiddle(list), stopped);
    Finger.Release();
    Step(1);
    EXPECT_NEAR(RowInTheMiddle(list), std::round(stopped), 0.001);
}

TEST_F(RestingLists, KeepTheirRowWhileTheyAreHidden)
{
    auto& list = Make();
    list.SetTargetImmidiate(20);
    Step();
    Pull(130, 5);
    list.Owner().SetActive(false);
    Finger.Release();
    Step();
    list.SetTargetImmidiate(30);
    Step();
    list.Owner().SetActive(true);
    Step();
    EXPECT_NEAR(RowInTheMiddle(list), 30, 0.001);
}

// ---- boards of items ----

struct Boards : ToolkitStage
{
    BaseBoard& Make(const std::string& fields)
    {
        auto& board = Copy(
            R"({"name": "Board", "components": [{"type": "Rectangle", "SizeDelta": [400, 400]}, {"type": "ScrollView", "Content": "Content"},
            {"type": "BaseBoard", "sliderScrollRect": "", "sliderBoardContent": "Content")" +
            fields + R"(}], "children": [{"name": "Content", "components": [{"type": "Rectangle"}]}]})")
                          .Get<BaseBoard>();
        board.SetItem(Read(R"({"name": "Item", "components": [{"type": "Rectangle", "SizeDelta": [80, 100]}]})"));
        return board;
    }
    static Vector2 PlaceOf(SceneObject* item) { return item->Get<Rectangle>().AnchoredPosition(); }
};

TEST_F(Boards, PutItemsOneBehindTheOther)
{
    auto& board = Make(R"(, "overrideFirstItemPos": 20, "gapSpaceSize": 10, "overrideLastItemPos": 30)");
    board.RefreshItems();
    EXPECT_EQ(board.Content()->SizeDelta(), (Vector2{0, 0}));
    SceneObject *a = board.AddItem(), *b = board.AddItem();
    board.RefreshItems();
    EXPECT_EQ(PlaceOf(a), (Vector2{0, -70}));
    EXPECT_EQ(PlaceOf(b), (Vector2{0, -180}));
    EXPECT_EQ(board.Content()->SizeDelta(), (Vector2{0, 260}));

    EXPECT_EQ(PlaceOf(board.AddItem()), (Vector2{0, -290}));  // behind the last one at once
    EXPECT_EQ(board.Content()->SizeDelta(), (Vector2{0, 370}));

    board.Content()->Owner().Children().back()->DestroyNow();
    b->SetActive(false);
    board.RefreshItems();
    EXPECT_EQ(PlaceOf(a), (Vector2{0, -70}));
    EXPECT_EQ(board.Content()->SizeDelta(), (Vector2{0, 160}));

    b->SetActive(true);
    board.RefreshItems(true);  // they slide, and the content follows when they are there
    Step(0.4);
    EXPECT_EQ(PlaceOf(b), (Vector2{0, -180}));
    EXPECT_EQ(board.Content()->SizeDelta(), (Vector2{0, 260}));
    board.DeleteAllItems();
    EXPECT_TRUE(board.Content()->Owner().Children().empty());

    board.SetCount(3);
    board.SetCount(2);  // the third one is still there until the frame ends
    EXPECT_EQ(board.Content()->SizeDelta(), (Vector2{0, 260}));
}

TEST_F(Boards, LeaveTheItemsToALayoutOfTheTemplate)
{
    auto& board = Copy(R"({"name": "Board", "components": [{"type": "Rectangle", "SizeDelta": [0, 0]},
        {"type": "ColumnLayout", "Spacing": 20}, {"type": "FitToContent"}, {"type": "BaseBoard"}]})")
                      .Get<BaseBoard>();
    board.SetItem(Read(R"({"name": "Item", "components": [{"type": "Rectangle", "SizeDelta": [80, 100]}]})"));
    board.SetCount(2);
    SceneObject* third = board.AddItem();
    board.RefreshItems();
    Step();
    EXPECT_EQ(board.Content()->Size(), (Vector2{80, 340}));
    EXPECT_EQ(board.Count(), 2u);
    board.SetCount(0);
    Step();
    EXPECT_EQ(board.Content()->Owner().Children(), std::vector{third});
}

TEST_F(Boards, LeaveGridsToTheLayout)
{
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
    EXPECT_EQ(board.Content()->Size(), (Vector2{260, 210}));
    EXPECT_GT(items[0]->Position().X, items[1]->Position().X);
    EXPECT_GT(items[0]->Position().Y, items[3]->Position().Y);
}

// ---- tabs ----

TEST_F(Widgets, ExactlyOneTabIsSelected)
{
    SceneObject& object =
        Copy(R"({"name": "Tabs", "components": [{"type": "TabController", "swapMode": ["swapObject"], "items": [
        {"itemName": "a", "handler": "A", "activeObject": "On"}, {"itemName": "b", "handler": "B"}, {"itemName": "b", "handler": "A"}]}],
        "children": [{"name": "A"}, {"name": "B"}, {"name": "On", "active": false}]})");
    auto& tabs = object.Get<TabController>();
    std::vector<int> told;
    tabs.OnSelectedItemChanged.Subscribe({}, [&](const TabSelected& selected) { told.push_back(selected.Index); });
    auto isShown = [&](const char* name) { return object.Child(name)->IsActiveSelf(); };

    tabs.ActivateItem("a");
    tabs.ActivateItem(0);
    EXPECT_TRUE(isShown("A") && isShown("On") && !isShown("B"));
    tabs.ActivateItem(2);  // the first of that name
    EXPECT_TRUE(!isShown("A") && !isShown("On") && isShown("B"));
    tabs.ActivateItem("c");
    EXPECT_EQ(tabs.SelectedIndex(), -1);
    EXPECT_TRUE(isShown("B"));
    tabs.ReleaseSelectedItem();
    tabs.ActivateItem(1);
    EXPECT_EQ(told, (std::vector{0, 1, 1}));
}

// ---- pop-ups, toasts and times ----

TEST_F(Widgets, APopUpThatIsClosingTakesNoTapsAndCanOpenAgain)
{
    SceneObject& popUp = Copy(R"({"name": "Bubble", "active": false, "components": [
        {"type": "Rectangle", "SizeDelta": [400, 400]}, {"type": "Image"}, {"type": "Group"}, {"type": "Timeline"},
        {"type": "FadeClip", "From": true, "Length": 0.2}]})");
    const auto& group = popUp.Get<Group>();
    const auto isTouched = [&] { return !Finger.HitAll({540, 960}).empty(); };
    ClosePopUp(popUp);

    for (const double closing : {0.1, 0.3, 0.0})
    {
        const float before = popUp.IsActive() ? group.Opacity : 0;
        OpenPopUp(popUp);
        EXPECT_NEAR(group.Opacity, before, 0.01f);  // one that was closing turns round
        Step(0.3);
        EXPECT_EQ(group.Opacity, 1);
        EXPECT_TRUE(isTouched());

        ClosePopUp(popUp);
        EXPECT_FALSE(isTouched());
        if (closing > 0) Step(closing);
        ClosePopUp(popUp);  // does not begin anew
        EXPECT_EQ(popUp.IsActive(), closing < 0.2);
    }
}

TEST_F(Widgets, ANewerToastTakesThePlaceOfTheOld)
{
    Ref<Toast> toast = Project->Get<Assets>().Load<Template>("toasts/toasts")->Copy(*Project, Tree.Root()).Get<Toast>();
    auto& shown = toast->Owner().Children();
    toast->Show("a");
    toast->Show("b");
    ASSERT_EQ(shown.size(), 1u);
    EXPECT_EQ(shown[0]->Get<ToastView>().Text->GetText(), "b");
    Step(1.5);
    toast->Show("c");
    Step(1.5);
    EXPECT_EQ(shown.size(), 1u) << "the end of an older one leaves it alone";
    shown[0]->Get<ToastView>().TextAnimator->Loops = -1;
    toast->Show("d");
    shown[0]->Get<ToastView>().TextAnimator->Pause();  // it never ends by itself
    Step(3.2);
    EXPECT_TRUE(shown.empty());
}

TEST_F(Widgets, AToastIsAsWideAsItsTextAndStandsBelowADialog)
{
    Ref<Toast> toast = Project->Get<Assets>().Load<Template>("toasts/toasts")->Copy(*Project, Tree.Root()).Get<Toast>();
    const auto show = [&](const char* text) -> Rectangle& {
        toast->Show(text);
        return toast->Owner().Children()[0]->Get<Rectangle>();
    };
    const float narrow = show("+10").Size().X;
    EXPECT_LT(narrow, show("The board is full. Make room!").Size().X);

    const float above = show("a").AnchoredPosition().Y;
    auto& dialog = Tree.Make(*Project, Tree.Root(), "Dialog").Add<ToastHeight>();
    dialog.Height = 90;
    EXPECT_EQ(show("a").AnchoredPosition().Y, 90);
    dialog.Owner().SetActive(false);
    EXPECT_EQ(show("a").AnchoredPosition().Y, above);
}

TEST_F(Widgets, TellsRemainingTimesAndDates)
{
    auto& language = Project->Get<Language>();
    TimeUtility times(Project->Get<DynamicTexts>(), language);
    struct Case
    {
        int64_t Seconds;
        bool ShowSeconds;
        const char* Text;
    };
    for (auto [seconds, showSeconds, text] : {Case{3599, true, "59:59"}, {3723, true, "01:02:03"}, {-5, true, "00:00"},
             {3599, false, "59m"}, {7500, false, "2h 5m"}, {25 * 3600, true, "1d 1h"}, {48 * 3600, false, "2d "}})
        EXPECT_EQ(times.GetTimeString(seconds, showSeconds), text);

    using namespace std::chrono_literals;
    const LocalTime time = std::chrono::local_days(2024y / 5 / 1) + 23h;
    EXPECT_EQ(times.GetDateString(time), "01 May");
    language.Select("fa");
    EXPECT_EQ(times.GetDateString(time), "۱۲ اردیبهشت");
}

}  // namespace
