#include "Stage.h"
#include <SDL.h>

namespace
{
using PointerOn = Stage;
constexpr Vector2 Middle{540, 960};

class AnyButtonRecorder : public Component,
                          public IPointerAnyButton,
                          public IPointerDown,
                          public IPointerDrag,
                          public IPointerDragBegin,
                          public IPointerDragEnd
{
public:
    void PointerDown(PointerEvent& event) override { Note("down", event); }
    void PointerDragBegin(PointerEvent& event) override { Note("begin", event); }
    void PointerDrag(PointerEvent&) override {}
    void PointerDragEnd(PointerEvent& event) override { Note("end", event); }

private:
    void Note(const std::string& what, const PointerEvent& event)
    {
        Recorder::Events += (Recorder::Events.empty() ? "" : " ") + Owner().Name + "." + what;
        Recorder::Events += std::to_string(int(event.Button));
    }
};

TEST_F(PointerOn, TellsWhoIsTouched)
{
    SceneObject& list = MakeTouchable<DragRecorder>("List", Sheet, {600, 600});
    Make("Button", list, {200, 100}).Owner().Add<Image>();
    list.Child("Button")->Add<Button>();
    MakeTouchable("Icon", Sheet, {100, 100}, {0, 500});

    struct Case
    {
        const char* What;
        std::vector<Vector2> Way;
        const char* Events;
    };
    for (const Case& c : {
             Case{"a tap", {{540, 1460}}, "Icon.down Icon.up Icon.click1"},
             {"a little trembling", {{540, 1460}, {545, 1462}}, "Icon.down Icon.up Icon.click1"},
             {"dragged off and let go", {{540, 1460}, {540, 1700}}, "Icon.down Icon.begin Icon.up Icon.end"},
             {"dragged onto itself", {{540, 1460}, {540, 1490}},
                 "Icon.down Icon.begin Icon.up Icon.click1 Icon.drop(Icon) Icon.end"},
             {"nobody there", {{20, 20}, {540, 1460}}, ""},
             {"a list moved by its button", {Middle, {540, 1100}}, " List.begin List.end"},
         })
    {
        Recorder::Events.clear();
        Run(0.5);
        Finger.Press(c.Way[0]);
        for (size_t i = 1; i < c.Way.size(); ++i)
        {
            Loop.Step(0.02);
            Finger.MoveTo(c.Way[i]);
        }
        Loop.Step(0.02);
        Finger.Release();
        Loop.Step(0.02);
        EXPECT_EQ(Recorder::Events, c.Events) << c.What;
    }
}

TEST_F(PointerOn, LosesNoTapBetweenTwoFrames)
{
    MakeTouchable("One", Sheet, {100, 100});
    Finger.Press(Middle);
    Finger.Release();
    Finger.Press(Middle);
    Finger.Release();
    std::string down;
    for (int i = 0; i < 5; ++i)
    {
        Loop.Step(0.02);
        down += Finger.WentDown() ? 'D' : Finger.WentUp() ? 'U' : '-';
    }
    EXPECT_EQ(down, "DUDU-");
    EXPECT_EQ(Recorder::Events, "One.down One.up One.click1 One.down One.up One.click2");

    Run(0.3);
    Recorder::Events.clear();
    Tap(Middle);
    EXPECT_EQ(Recorder::Events, "One.down One.up One.click1") << "too late to be a second click";
}

TEST_F(PointerOn, FindsWhatIsOnTop)
{
    SceneObject& below = MakeTouchable("Below", Sheet, {400, 400});
    SceneObject& above = MakeTouchable("Above", Sheet, {200, 200});
    Make("Decoration", Sheet, {400, 400}).Owner().Add<Image>().TakesPointer = false;
    SceneObject& eye = Tree.Make(*Scene, Tree.Root(), "Camera");
    eye.Add<Camera>().HalfHeight = 10;
    SceneObject& piece = Tree.Make(*Scene, Tree.Root(), "Piece");
    auto& area = piece.Add<HitArea>();
    area.Shape = HitShape::Circle;
    area.Size = {2, 2};

    auto names = [&](Vector2 at) {
        std::string all;
        for (SceneObject* hit : Finger.HitAll(at)) all += hit->Name + " ";
        return all;
    };
    EXPECT_EQ(names(Middle), "Above Below Piece ") << "interface and world in drawing order";
    EXPECT_EQ(names(Middle + Vector2{150, 0}), "Below ");
    piece.SetPosition({4, 0});
    EXPECT_EQ(names(Middle + Vector2{4 * 96, 0}), "Piece ");
    EXPECT_EQ(names(Middle + Vector2{4 * 96 + 90, 90}), "") << "its corner is no part of the circle";

    above.SetLocalScale({-2, 1, 1});
    EXPECT_EQ(names(Middle + Vector2{150, 0}), "Above Below ") << "also when it is mirrored";
    auto& group = above.Add<Group>();
    group.Opacity = 0;
    EXPECT_EQ(names(Middle), "Above Below ") << "unseen, it still blocks";
    group.BlocksPointer = false;
    EXPECT_EQ(names(Middle), "Below ");
    below.SetActive(false);
    EXPECT_EQ(names(Middle), "");
}

static void Touch(Pointer& pointer, uint32_t type, int64_t finger, float x)
{
    SDL_Event event{};
    event.tfinger.type = type;
    event.tfinger.fingerId = finger;
    event.tfinger.x = x / 1080;
    event.tfinger.y = 0.5f;
    pointer.Handle(event);
}

TEST_F(PointerOn, FollowsTheFirstFingerOnly)
{
    MakeTouchable("Left", Sheet, {200, 200}, {-300, 0});
    MakeTouchable("Right", Sheet, {200, 200}, {300, 0});
    auto mouse = [&](uint32_t type, int x) {
        SDL_Event event{};
        event.button.type = type;
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = x;
        event.button.y = 960;
        Finger.Handle(event);
    };
    Touch(Finger, SDL_FINGERDOWN, 70, 240);
    Touch(Finger, SDL_FINGERDOWN, 71, 840);
    mouse(SDL_MOUSEBUTTONDOWN, 840);
    Run(0.1);
    EXPECT_EQ(Finger.Touches(), 2);
    Touch(Finger, SDL_FINGERUP, 71, 840);
    Touch(Finger, SDL_FINGERUP, 70, 240);
    Run(0.1);
    EXPECT_EQ(Recorder::Events, "Left.down Left.up Left.click1");
    EXPECT_EQ(Finger.Position(), (Vector2{240, 960})) << "it stays where it was released";

    Touch(Finger, SDL_FINGERDOWN, 72, 240);  // the desktop takes it for a gesture, and never tells its end
    Finger.LoseFocus();
    Run(0.1);
    Recorder::Events.clear();
    mouse(SDL_MOUSEBUTTONDOWN, 840);
    mouse(SDL_MOUSEBUTTONUP, 840);
    Run(0.1);
    EXPECT_EQ(Recorder::Events, "Right.down Right.up Right.click1");
}

TEST_F(PointerOn, CountsTheTapAfterATouchWithoutAnEnd)
{
    MakeTouchable("Left", Sheet, {200, 200}, {-300, 0});
    MakeTouchable("Right", Sheet, {200, 200}, {300, 0});
    struct Case
    {
        const char* What;
        int64_t Next;
        double After;  // seconds
    };
    for (auto [what, next, after] : {Case{"its number comes anew", 70, 0.1}, {"no finger trembles any more", 75, 1.5}})
    {
        Touch(Finger, SDL_FINGERDOWN, 70, 240);
        Run(after);
        Recorder::Events.clear();
        Touch(Finger, SDL_FINGERDOWN, next, 840);
        Touch(Finger, SDL_FINGERUP, next, 840);
        Run(0.1);
        EXPECT_EQ(Recorder::Events, "Left.up Right.down Right.up Right.click1") << what;
        EXPECT_EQ(Finger.Touches(), 0) << what;
    }
}

TEST_F(PointerOn, KeepsOnlyWhatIsHeldInAStillFingerWhenAnotherTouches)
{
    MakeTouchable<DragRecorder>("Item", Sheet, {200, 200}, {-300, 0});
    for (const bool isHeld : {true, false})
    {
        Recorder::Events.clear();
        Touch(Finger, SDL_FINGERDOWN, 70, 240);
        Run(0.1);
        if (isHeld) Finger.Hold();
        Touch(Finger, SDL_FINGERMOTION, 70, 500);
        Run(3);
        Touch(Finger, SDL_FINGERDOWN, 71, 840);
        Touch(Finger, SDL_FINGERUP, 71, 840);
        Run(0.1);
        EXPECT_EQ(Recorder::Events, isHeld ? " Item.begin" : " Item.begin Item.end");
        Touch(Finger, SDL_FINGERUP, 70, 500);
        Run(0.1);
    }
}

TEST_F(PointerOn, TellsOfOtherMouseButtonsOnlyWhoAsksForThem)
{
    Scene->Get<ComponentTypes>().Add<AnyButtonRecorder>();
    SceneObject& any = MakeTouchable<AnyButtonRecorder>("Any", Sheet, {300, 300}, {0, 400});
    MakeTouchable("Left", any, {100, 100});
    auto mouse = [&](uint32_t type, int button, int y) {
        SDL_Event event{};
        event.button.type = type;
        event.button.button = uint8_t(button);
        event.button.x = 540;
        event.button.y = y;
        Finger.Handle(event);
        Run(0.05);
    };
    for (auto [button, name] : {std::pair{SDL_BUTTON_RIGHT, "1"}, {SDL_BUTTON_MIDDLE, "2"}})
    {
        Recorder::Events.clear();
        mouse(SDL_MOUSEBUTTONDOWN, button, 960 - 400 - 120);
        EXPECT_FALSE(Finger.IsDown());
        Finger.MoveTo({540, 960 + 400 + 80});
        Run(0.05);
        mouse(SDL_MOUSEBUTTONUP, button, 960 - 400 - 80);
        EXPECT_EQ(Recorder::Events, std::string("Any.down") + name + " Any.begin" + name + " Any.end" + name);

        Recorder::Events.clear();
        mouse(SDL_MOUSEBUTTONDOWN, button, 960 - 400);
        mouse(SDL_MOUSEBUTTONUP, button, 960 - 400);
        EXPECT_EQ(Recorder::Events, "") << "what lies above takes it, and answers the left one only";
    }
}

TEST_F(PointerOn, LosingFocusEndsADragWithoutAClick)
{
    MakeTouchable("One", Sheet, {300, 300});
    Finger.Press(Middle);
    Loop.Step(0.02);
    Finger.MoveTo(Middle + Vector2{60, 0});
    Finger.LoseFocus();
    Run(0.1);
    EXPECT_EQ(Recorder::Events, "One.down One.begin One.up One.drop(One) One.end");
    EXPECT_FALSE(Finger.IsDown());
}

TEST_F(PointerOn, QuickTapsThatGoOnPressNothingThatHasJustComeThere)
{
    const Vector2 beside = Middle + Vector2{100, 0}, far = Middle + Vector2{0, 400};
    SceneObject& button = MakeTouchable("Button", Sheet, {90, 90});
    MakeTouchable("Other", Sheet, {90, 90}, {100, 0});
    SceneObject& late = MakeTouchable("Late", Sheet, {90, 90}, {0, 100});
    SceneObject& dialog = MakeTouchable("Dialog", Sheet, {1000, 1000});
    const std::function<void()> nothing = [] {}, opens = [&] { dialog.SetActive(true); };
    struct Case
    {
        const char* What;
        std::function<void()> Change;
        std::vector<double> Pauses;
        Vector2 Place;
        size_t Taken;
        bool HasButton = true;
    };
    for (const Case& one : {
             Case{"the same again", nothing, {0.1, 0.1}, Middle, 2},
             {"not what has opened there", opens, {0.1, 0.2, 0.3}, Middle + Vector2{10, 5}, 0},
             {"until the finger has paused", opens, {0.1, 0.1, 0.4, 0.1}, Middle, 2},
             {"or it has been there for long", opens, std::vector(8, 0.1), Middle, 2},
             {"a quick tap elsewhere is meant", opens, {0.1}, far, 1},
             {"and one on the next button", nothing, {0.1, 0.1}, beside, 2},
             {"but not on one that comes there", [&] { late.SetActive(true); }, {0.1}, Middle + Vector2{0, 100}, 0},
             {"nor when it lay behind what has gone", [&] { button.SetActive(false); }, {0.1}, beside, 0},
             {"not the same with another meaning", [&] { Finger.EndTaps(); }, {0.1, 0.1}, Middle, 0},
             {"nor what opens where nothing was", opens, {0.1, 0.1}, Middle, 0, false},
             {"the first tap missed the button", nothing, {0.1}, beside, 1, false},
         })
    {
        SCOPED_TRACE(one.What);
        dialog.SetActive(false);
        late.SetActive(false);
        button.SetActive(one.HasButton);
        Run(1);
        Tap(Middle);
        one.Change();
        Recorder::Events.clear();
        for (double pause : one.Pauses)
        {
            Run(pause);
            Tap(one.Place);
        }
        size_t taken = 0;
        for (size_t at = 0; (at = Recorder::Events.find("click", at)) != std::string::npos; ++at) ++taken;
        EXPECT_EQ(taken, one.Taken);
    }
}

TEST_F(PointerOn, AButtonTakesQuickTapsAsSoonAsNothingHoldsThemBackAnyMore)
{
    MakeTouchable("Button", Sheet, {100, 100});
    SceneObject& block = Make("Block", Sheet, {1000, 1000}).Owner();
    block.Add<Image>();
    Tap(Middle);
    block.SetActive(false);
    Tap(Middle);
    EXPECT_EQ(Recorder::Events, "Button.down Button.up Button.click1");
}

TEST_F(PointerOn, ATouchWithoutAnEndIsNoQuickTap)
{
    MakeTouchable("Left", Sheet, {200, 200}, {-300, 0});
    Touch(Finger, SDL_FINGERDOWN, 70, 240);
    Run(1);
    Finger.EndTaps();
    Run(1);
    Recorder::Events.clear();
    Touch(Finger, SDL_FINGERDOWN, 71, 240);
    Touch(Finger, SDL_FINGERUP, 71, 240);
    Run(0.1);
    EXPECT_EQ(Recorder::Events, "Left.up Left.down Left.up Left.click1");
}

TEST_F(PointerOn, ATouchedObjectMayGo)
{
    SceneObject& one = MakeTouchable("One", Sheet, {300, 300});
    one.Add<Button>().AddListener([&] { one.DestroyNow(); });
    Tap(Middle);
    Tap(Middle);
    EXPECT_EQ(Recorder::Events, "One.down One.up One.click1");
}
}  // namespace
