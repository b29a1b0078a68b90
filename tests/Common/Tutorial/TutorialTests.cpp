#include "Common/Toolkit/Stage.h"
#include "Common/Tutorial/Tutorial.h"
#include "Common/Tutorial/TutorialLogic.h"
#include "Common/Tutorial/TutorialMessage.h"

namespace
{
struct ChestLesson : TutorialLogic
{
    bool IsDue = true, FailsToPrepare = false;
    int Marks = 0;

    bool CheckTutorial() override { return IsDue; }
    Task<> WaitBeforeShow() override
    {
        co_await NextFrame();
        if (FailsToPrepare) throw std::runtime_error("no chest");
    }
    void DisposeTutorial() override
    {
        if (ActiveTutorial) ++Marks;
        TutorialLogic::DisposeTutorial();
    }
};

struct Tutorials : ToolkitStage
{
    static constexpr Vector2 OnChest{540, 960}, OnShop{540, 460}, OnNothing{30, 30};
    Ref<SceneObject> Menu;
    int ChestClicks = 0, ShopClicks = 0;

    void SetUp() override
    {
        TutorialFeature.AddComponents(Types);
        TutorialFeature.AddToProject(*Project);
        Types.Add<ChestLesson>();
        Menu = Copy(R"({"name": "Menu", "components": [{"type": "Rectangle"},
            {"type": "ChestLesson", "_tutorialView": "tutorial/view", "_buttons": ["Chest"], "_deactiveProps": ["Badge"]}],
            "children": [{"name": "Chest", "components": [{"type": "Rectangle"}, {"type": "Image"}, {"type": "Button"}]}, {"name": "Badge"},
                {"name": "Shop", "components": [{"type": "Rectangle", "AnchoredPosition": [0, -500]}, {"type": "Image"}, {"type": "Button"}]}]})");
        Menu->Child("Chest")->Get<Button>().AddListener([this] { ++ChestClicks; });
        Menu->Child("Shop")->Get<Button>().AddListener([this] { ++ShopClicks; });
    }
    template <class Widget> Ref<Widget> Create()
    {
        Project->Get<typename Widget::Factory>().Create().Forget();
        return Tree.First<Widget>();
    }
    ChestLesson& Lesson() { return Menu->Get<ChestLesson>(); }
    bool IsBadgeShown() { return Menu->Child("Badge")->IsActive(); }
};
}  // namespace

TEST_F(Tutorials, HolesLetTouchesThroughAndOnlyASkippableDarkCloses)
{
    const Ref<TutorialHighlight> dark = Create<TutorialHighlight>();
    const auto hole = dark->UnmaskOn(Menu->Child("Chest")->Get<Rectangle>(), false);
    dark->UnmaskOn(Menu->Child("Shop")->Get<Rectangle>(), true);
    Step(0.5);
    for (Vector2 place : {OnChest, OnShop, OnNothing}) Tap(place);
    Finger.PressBack();
    Step(0.5);
    EXPECT_EQ(std::pair(ChestClicks, ShopClicks), std::pair(1, 0));
    ASSERT_TRUE(TutorialHighlight::IsOpen(Tree));

    Menu->Child("Chest")->Get<Rectangle>().SetAnchoredPosition({0, 400});
    Step();
    Tap(OnChest + Vector2{0, 400});
    EXPECT_EQ(ChestClicks, 2) << "the hole follows";
    hole.Dispose();
    Tap(OnChest + Vector2{0, 400});
    EXPECT_EQ(ChestClicks, 2);
    dark->UnmaskOn(Menu->Child("Chest")->Get<Rectangle>(), false);
    dark->DisposeAllHandles();
    Tap(OnChest + Vector2{0, 400});
    EXPECT_EQ(ChestClicks, 2);

    dark->SetCanvasSetting(*Menu->FindInParents<Canvas>());
    EXPECT_EQ(dark->Owner().Get<Canvas>().Layer, "Sky");
    dark->SetSkippable(true);
    Tap(OnShop);
    Step(0.5);
    EXPECT_FALSE(TutorialHighlight::IsOpen(Tree));
}

TEST_F(Tutorials, TheHandDragsRestsAndGivesWayToTheFinger)
{
    const Ref<TutorialHand> hand = Create<TutorialHand>();
    const SceneObject &moved = *hand->Owner().Child("Hand"), &picture = *moved.Child("Drag");
    hand->PlaceAt({100, 100});
    hand->ShowDragAnim({500, 100});
    Step(1.5);
    EXPECT_NEAR(moved.Position().X, 500, 1);
    EXPECT_FALSE(picture.IsActive());

    Step(0.8);
    EXPECT_TRUE(picture.IsActive());
    Project->Get<MergeCommons>().IsPointerDown = true;
    Step(0.1);
    const float stoppedAt = moved.Position().X;
    Step(3);
    EXPECT_EQ(moved.Position().X, stoppedAt);
    EXPECT_FALSE(picture.IsActive());

    Project->Get<MergeCommons>().IsPointerDown = false;
    Step(0.05);
    EXPECT_LT(moved.Position().X, stoppedAt);
    EXPECT_TRUE(picture.IsActive());
}

TEST_F(Tutorials, OneClickOpensTheFeatureAndEndsItsLesson)
{
    Lesson().IsDue = false;
    EXPECT_FALSE(Lesson().ExecuteLogic().IsPending());
    EXPECT_TRUE(IsBadgeShown());

    Lesson().IsDue = true;
    const Task<bool> run = Lesson().ExecuteLogic();
    Step(0.5);
    Tap(OnShop);
    EXPECT_TRUE(run.IsPending() && !IsBadgeShown() && ShopClicks == 0);

    const SceneObject& hand = *Tree.First<TutorialHand>()->Owner().Child("Hand");
    const Vector2 tip = Vector2(hand.Position());
    EXPECT_TRUE(tip.X > OnChest.X && tip.Y < OnChest.Y) << "at its lower right corner";
    Menu->Child("Chest")->Get<Rectangle>().SetAnchoredPosition({0, 400});
    Step();
    EXPECT_EQ(Vector2(hand.Position()), (tip + Vector2{0, 400}));
    Tap(OnChest + Vector2{0, 400});
    Step(0.5);
    EXPECT_EQ(run.Status(), TaskStatus::Succeeded);
    EXPECT_EQ(std::pair(ChestClicks, Lesson().Marks), std::pair(1, 1));
    EXPECT_TRUE(IsBadgeShown());
    EXPECT_FALSE(Tree.First<TutorialView>() || Tree.First<TutorialHighlight>() || Tree.First<TutorialHand>());
}

TEST_F(Tutorials, EveryEndOfALessonGivesTheMenuBack)
{
    for (int showing = 1; showing <= 2; ++showing)
    {
        const Task<bool> closed = Lesson().ExecuteLogic();
        Step(0.5);
        Tree.First<TutorialView>()->Dispose();
        Step(0.5);
        EXPECT_EQ(closed.Status(), TaskStatus::Succeeded);
        EXPECT_EQ(Lesson().Marks, showing);
    }

    Lesson().FailsToPrepare = true;
    const Task<bool> failed = Lesson().ExecuteLogic();
    Step(0.1);
    EXPECT_TRUE(failed.Error() && IsBadgeShown() && !Lesson().IsRunning());

    Lesson().FailsToPrepare = false;
    const Task<bool> orphaned = Lesson().ExecuteLogic();
    Step(0.5);
    Menu->Destroy();
    Step(0.5);
    EXPECT_EQ(orphaned.Status(), TaskStatus::Succeeded);
    EXPECT_FALSE(Tree.First<TutorialView>() || Tree.First<TutorialHighlight>());
}
