#include "Common/Controls/BaseBoard.h"
#include "Common/Controls/Pager.h"
#include "Common/Controls/PopUp.h"
#include "Common/Controls/TabController.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Dialogs/ToastView.h"
#include "Common/Toolkit/Stage.h"
#include "Common/Toolkit/TimeUtility.h"
#include "Engine/Interface/Group.h"

namespace
{
using Widgets = ToolkitStage;

// ---- pages: three as large as the view of 400 units ----

struct Pages : ToolkitStage
{
    std::vector<int> Told;
    Pager& Shown = Make();

    Pager& Make()
    {
        const std::string page = R"({"components": [{"type": "Rectangle", "SizeDelta": [400, 400]}]})";
        auto& pager =
            Copy(R"({"name": "View", "components": [{"type": "Rectangle", "SizeDelta": [400, 400]}, {"type": "Image"},
            {"type": "ScrollView", "Content": "Content", "Horizontal": true, "Vertical": false}, {"type": "Pager", "slideTime": 0.35}],
            "children": [{"name": "Content", "components": [{"type": "Rectangle", "AnchorMin": [0, 0.5], "AnchorMax": [0, 0.5], "Pivot": [0, 0.5]},
            {"type": "RowLayout"}, {"type": "FitToContent"}], "children": [)" +
                 page + "," + page + "," + page + "]}]}")
                .Get<Pager>();
        pager.OnSelectedIndexChanged = [this](int index) { Told.push_back(index); };
        Step();
        return pager;
    }
    float PageInSight() const { return -200 / 400.0f - Shown.View().Content->Owner().LocalPosition().X / 400; }
    void Pull(float by, int frames)
    {
        Finger.Press({540, 960});
        for (int i = 1; i <= frames; ++i)
        {
            Step();
            Finger.MoveTo({540 + by * float(i) / float(frames), 960});
        }
        Step();
    }
};

TEST_F(Pages, AreTurnedOneByOne)
{
    struct Case
    {
        const char* What;
        float By;
        int Frames, Page;
    };
    for (auto [what, by, frames, page] : {Case{"a little", -60, 10, 0}, {"far enough", -150, 10, 1},
             {"thrown", -300, 2, 2}, {"there is no other", -150, 10, 2}, {"back", 150, 10, 1}})
    {
        Pull(by, frames);
        Finger.Release();
        Step(0.5);
        EXPECT_NEAR(PageInSight(), page, 0.001) << what;
        EXPECT_EQ(Told.back(), page) << what;
    }
    EXPECT_EQ(Told.size(), 5u) << "also when it stays";
}

TEST_F(Pages, NeverRestBetweenTwo)
{
    Shown.SetTarget(2);
    Step(0.1);
    Pull(300, 5);  // too early: code has just asked for the page
    Finger.Release();
    Step(0.5);
    EXPECT_NEAR(PageInSight(), 2, 0.001);

    Finger.Turn({0, -1}, {540, 960});
    Step(0.5);
    EXPECT_NEAR(PageInSight(), 2, 0.001);

    Pull(150, 5);
    Shown.Owner().Get<Rectangle>().SetSizeDelta({500, 400});  // the window is resized under the finger
    Step();
    Shown.Owner().Get<Rectangle>().SetSizeDelta({400, 400});
    Finger.Release();
    Step(0.5);
    EXPECT_NEAR(PageInSight(), std::round(PageInSight()), 0.001);

    Shown.SetTargetImmidiate(1);
    Pull(150, 5);
    Shown.Owner().SetActive(false);  // a level begins
    Finger.Release();
    Step(0.1);
    Shown.Owner().SetActive(true);
    Step();
    EXPECT_NEAR(PageInSight(), 1, 0.001);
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
    RowSnap& Make() { return Make(R"(, {"type": "RowSnap"})").Get<RowSnap>(); }
    static float RowInTheMiddle(const RowSnap& list)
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

TEST_F(RestingLists, LeaveThePlayerTheLastWordWhileTheySlide)
{
    auto& list = Make();
    list.ScrollTo(30, 6);
    Step(1);
    const float sliding = RowInTheMiddle(list);
    EXPECT_NEAR(sliding, 2 + 28 / 6.0f, 0.1) << "evenly";
    Finger.Turn({0, -1}, {540, 960});
    Step(1);
    EXPECT_NEAR(RowInTheMiddle(list), std::round(sliding + 2), 0.001) << "two rows on from where it was";

    list.ScrollTo(0, 6);
    Step(1);
    Finger.Press({540, 960});
    Step();
    const float stopped = RowInTheMiddle(list);
    Step(0.5);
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

TEST_F(Widgets, ABoardLeavesItsItemsToTheLayout)
{
    auto& board = Copy(R"({"name": "Board", "components": [{"type": "Rectangle", "SizeDelta": [0, 0]},
        {"type": "ColumnLayout", "Spacing": 20}, {"type": "FitToContent"}, {"type": "BaseBoard"}]})")
                      .Get<BaseBoard>();
    board.SetItem(Read(R"({"name": "Item", "components": [{"type": "Rectangle", "SizeDelta": [80, 100]}]})"));
    board.SetCount(2);
    SceneObject* third = board.AddItem();
    Step();
    EXPECT_EQ(board.Owner().Get<Rectangle>().Size(), (Vector2{80, 340}));
    EXPECT_EQ(board.Count(), 2u);
    board.SetCount(0);
    Step();
    EXPECT_EQ(board.Owner().Children(), std::vector{third});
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
    Project->Provide(*toast);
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
    const Rectangle& shown = show("a");
    EXPECT_EQ(shown.AnchoredPosition().Y, above);
    dialog.Owner().SetActive(true);  // it opens over the toast
    EXPECT_EQ(shown.AnchoredPosition().Y, 90);
}

TEST_F(Widgets, TellsRemainingTimesAndDates)
{
    auto& language = Project->Get<Language>();
    const auto& times = Project->Add<TimeUtility>();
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
