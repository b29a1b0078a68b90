#include "Engine/Data/Assets.h"
#include "Engine/Interface/InputField.h"
#include "Engine/Interface/Overlay.h"
#include "Engine/Interface/RecyclingList.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/Toggle.h"
#include "Stage.h"
#include <SDL.h>

namespace
{
constexpr Vector2 ScreenCentre{540, 960};

struct Widget : Stage
{
    // A view of 400 x 600 onto a content of 400 x 2,000, hung up at its top.
    ScrollView& MakeView(float height = 2000)
    {
        SceneObject& object = MakeTouchable<ScrollView>("View", Sheet, {400, 600});
        Rectangle& content = Make("Content", object, {400, height});
        content.SetAnchors({0.5f, 1}, {0.5f, 1});
        content.SetPivot({0.5f, 1});
        content.SetAnchoredPosition({0, 0});
        object.Get<ScrollView>().Content = content;
        Loop.Step(0.02);
        return object.Get<ScrollView>();
    }
    void Drag(Vector2 from, Vector2 to, bool release = true)
    {
        Finger.Press(from);
        Loop.Step(0.02);
        for (int i = 1; i <= 10; ++i)
        {
            Finger.MoveTo(Lerp(from, to, float(i) / 10));
            Loop.Step(0.02);
        }
        if (release) Finger.Release();
        Loop.Step(0.02);
    }
};

TEST_F(Widget, ButtonCallsItsListenersInOrder)
{
    SceneObject& object = MakeTouchable<Button>("Button", Sheet, {200, 100});
    auto& button = object.Get<Button>();
    std::string heard;
    CancelSource life;
    int second = 0;
    button.AddListener([&] {
        heard += '1';
        button.RemoveListener(second);
    });
    second = button.AddListener([&] { heard += '2'; });
    button.AddListener([&] {
        heard += '3';
        throw std::runtime_error("broken");
    });
    button.AddListener([&] { heard += '4'; }, life.Token());
    Task<> clicked = button.NextClick();
    LogWatch watch;
    Tap(ScreenCentre);
    EXPECT_EQ(heard, "134") << "one that is taken off is not called, one that fails stops nobody";
    EXPECT_EQ(clicked.Status(), TaskStatus::Succeeded);
    EXPECT_NE(watch.Faults().find("broken"), std::string::npos);

    life.Cancel();
    Sheet.Add<Group>().Interactable = false;
    Tap(ScreenCentre);
    button.Submit();
    EXPECT_EQ(heard, "134");
    button.Click();
    EXPECT_EQ(heard, "13413") << "code may always click";
    button.RemoveAllListeners();
    button.Click();
    EXPECT_EQ(heard, "13413");
}

TEST_F(Widget, ButtonSinksWhilePressed)
{
    SceneObject& object = MakeTouchable<Button>("Button", Sheet, {200, 100});
    Finger.Press(ScreenCentre);
    Run(0.2);
    EXPECT_LT(object.LocalScale().X, 0.95f);
    Finger.Release();
    Run(0.3);
    EXPECT_FLOAT_EQ(object.LocalScale().X, 1);
    Finger.Press(ScreenCentre);
    Run(0.2);
    object.SetActive(false);
    EXPECT_FLOAT_EQ(object.LocalScale().X, 1) << "it never comes back pressed";

    const Template deep("button",
        Json::Parse(
            R"({"name": "Deep", "components": [{"type": "Rectangle"}, {"type": "Image"}, {"type": "Button", "_face": "Face"}],
        "children": [{"name": "Face", "components": [{"type": "Rectangle", "AnchoredPosition": [0, 6]}]}]})"),
        Scene->Get<ComponentTypes>());
    SceneObject& face = *deep.Copy(*Scene, Sheet).Child("Face");
    Finger.Release();
    Run(0.4);
    Finger.Press(ScreenCentre);
    Run(0.2);
    EXPECT_FLOAT_EQ(face.LocalPosition().Y, 6 - 12);
    Finger.Release();
    Run(0.3);
    EXPECT_FLOAT_EQ(face.LocalPosition().Y, 6) << "back where it was laid out";
}

TEST_F(Widget, AButtonOfAGameOfSkillIsClickedOnceAsItIsTouched)
{
    auto& button = MakeTouchable<Button>("Button", Sheet, {200, 100}).Get<Button>();
    button.AtOnce = true;
    int clicks = 0;
    button.AddListener([&] { ++clicks; });
    Finger.Press(ScreenCentre);
    Loop.Step(0.02);
    EXPECT_EQ(clicks, 1);
    Finger.Release();
    Loop.Step(0.02);
    button.Interactable = false;
    Tap(ScreenCentre);
    EXPECT_EQ(clicks, 1);
}

TEST_F(Widget, ValuesAreToldWhenTheyChange)
{
    std::string heard;
    auto& toggle = MakeTouchable<Toggle>("Toggle", Sheet, {100, 100}, {0, 400}).Get<Toggle>();
    toggle.Changed.Subscribe(toggle.Life(), [&](bool on) { heard += on ? "on " : "off "; });
    Tap({540, 1360});
    toggle.Set(false, false);
    toggle.Set(false);
    EXPECT_EQ(heard, "on ");

    heard.clear();
    auto& slider = MakeTouchable<Slider>("Slider", Sheet, {400, 50}).Get<Slider>();
    slider.Most = 10;
    slider.Whole = true;
    slider.Changed.Subscribe(slider.Life(), [&](float value) { heard += Format("{0} ", value); });
    Drag({540, 960}, {1000, 960});
    EXPECT_EQ(heard, "5 6 7 8 10 ");
    slider.Set(-5, false);
    EXPECT_EQ(slider.Value(), 0);
}

TEST_F(Widget, FieldsTakeWhatIsTyped)
{
    auto& keyboard = Scene->Get<Keyboard>();
    auto& field = MakeTouchable<InputField>("Field", Sheet, {400, 80}).Get<InputField>();
    field.Limit = 5;
    std::string heard;
    field.Changed.Subscribe(field.Life(), [&](const std::string& text) { heard += text + "|"; });
    field.Submitted.Subscribe(field.Life(), [&](const std::string& text) { heard += "sent " + text; });
    keyboard.Type("nobody listens");
    Tap(ScreenCentre);
    keyboard.Type("علی");
    keyboard.Erase();
    keyboard.Type("abcdef");
    keyboard.Submit();
    keyboard.Type("x");
    EXPECT_EQ(heard, "علی|عل|علabc|sent علabc");
    field.Set("code");
    EXPECT_TRUE(heard.ends_with("code|"));
}

TEST_F(Widget, KeysEditAFieldAtItsCaret)
{
    auto& keyboard = Scene->Get<Keyboard>();
    auto& field = MakeTouchable<InputField>("Field", Sheet, {400, 80}).Get<InputField>();
    field.Limit = 10;
    field.Focus();
    const struct
    {
        SDL_Keycode Key;
        bool WithControl;
        const char *Typed, *Becomes;
    } steps[] = {{SDLK_BACKSPACE, false, "علی به", "علی به"}, {SDLK_LEFT, false, "x", "علی بxه"},
        {SDLK_HOME, false, "12345", "123علی بxه"}, {SDLK_DELETE, false, "", "123لی بxه"},
        {SDLK_DELETE, true, "", "123 بxه"}, {SDLK_END, false, "!", "123 بxه!"}, {SDLK_DELETE, false, "", "123 بxه!"},
        {SDLK_BACKSPACE, true, "", "123 "}, {SDLK_a, true, "new", "new"}};
    for (const auto& step : steps)
    {
        SDL_Event event{.key = {.type = SDL_KEYDOWN}};
        event.key.keysym = {step.Key == SDLK_a ? SDL_SCANCODE_A : SDL_SCANCODE_UNKNOWN, step.Key,
            uint16_t(step.WithControl ? KMOD_LCTRL : 0), 0};
        keyboard.Handle(event);
        keyboard.Type(step.Typed);
        EXPECT_EQ(field.Value(), step.Becomes);
    }
    Tap({10, 10});
    EXPECT_FALSE(field.IsFocused()) << "a touch elsewhere ends the typing";
}

TEST_F(Widget, TheWheelGlidesAViewAsFarAsItsEnd)
{
    ScrollView& view = MakeView();
    const float top = view.Content->Owner().LocalPosition().Y;
    auto turn = [&](float notches) {
        Finger.Turn({0, notches}, ScreenCentre);
        Run(1);
        return view.Content->Owner().LocalPosition().Y - top;
    };
    EXPECT_NEAR(turn(-1), 200, 0.01);
    EXPECT_NEAR(turn(5), 0, 0.01);
    view.TakesWheel = false;
    EXPECT_NEAR(turn(-1), 0, 0.01);
}

TEST_F(Widget, ViewsScrollBetweenTheirEnds)
{
    ScrollView& view = MakeView();
    auto place = [&] { return view.Content->Owner().LocalPosition().Y; };
    EXPECT_EQ(place(), 300);
    EXPECT_EQ(view.NormalisedPosition().Y, 1);

    Drag(ScreenCentre, ScreenCentre + Vector2{0, 200});
    const float released = place();
    EXPECT_NEAR(released, 500, 20) << "it follows the finger from where the drag began";
    Run(1);
    EXPECT_GT(place(), released + 50) << "and runs on";
    Run(5);
    const float stopped = place();
    Run(0.5);
    EXPECT_EQ(place(), stopped);

    view.SetNormalisedPosition({0, 0});
    EXPECT_EQ(place(), 1700);
    Drag(ScreenCentre, ScreenCentre + Vector2{0, 250}, false);
    EXPECT_GT(place(), 1750);
    EXPECT_LT(place(), 1900) << "the ends pull back";
    Finger.Release();
    Run(2);
    EXPECT_NEAR(place(), 1700, 0.5);

    view.Ends = ScrollEnds::Clamped;
    Drag(ScreenCentre, ScreenCentre + Vector2{0, 250}, false);
    EXPECT_EQ(place(), 1700);
    Finger.Release();

    view.Content->Owner().SetLocalPosition({0, 100});
    Run(1);
    EXPECT_EQ(place(), 100) << "code may put it anywhere";
    view.Content->SetHeight(200);
    Run(1);
    EXPECT_EQ(place(), 300) << "a content that fits stands at its pivot";
}

TEST_F(Widget, ViewsLeaveASwipeAcrossThemToWhatIsAround)
{
    ScrollView& view = MakeView();
    Sheet.Add<DragRecorder>();
    Drag(ScreenCentre, ScreenCentre + Vector2{200, 50});
    EXPECT_EQ(Recorder::Events, " Sheet.begin Sheet.end");
    EXPECT_EQ(view.NormalisedPosition().Y, 1);

    Drag(ScreenCentre, ScreenCentre + Vector2{50, 200});
    EXPECT_EQ(Recorder::Events, " Sheet.begin Sheet.end");
    EXPECT_LT(view.NormalisedPosition().Y, 1);
}

TEST_F(Widget, ViewsTakeTouchesOnlyInside)
{
    ScrollView& view = MakeView();
    SceneObject& row = MakeTouchable("Row", view.Content->Owner(), {400, 100}, {0, 0});
    row.Get<Rectangle>().SetAnchoredPosition({0, 350});  // above the view
    EXPECT_TRUE(row.Get<Rectangle>().Contains(row.Position()));
    EXPECT_TRUE(Finger.HitAll(row.Position()).empty());
}

TEST_F(Widget, LongListsMakeOnlyTheRowsThatAreSeen)
{
    ScrollView& view = MakeView();
    auto& list = view.Content->Owner().Add<RecyclingList>();
    auto row = std::make_shared<const Template>(
        "row", Json::Parse(R"({"name": "Row", "components": [{"type": "Rectangle"}]})"), Scene->Get<ComponentTypes>());
    list.SetRowTemplate(row);
    list.SetRow = [](SceneObject& made, int index) { made.Name = std::to_string(index); };
    list.SetRowCount(1000);
    Loop.Step(0.02);
    EXPECT_EQ(view.Content->Size().Y, 100'000);
    EXPECT_EQ(view.Content->Owner().Children().size(), 6u);
    for (float at : {0.5f, 0.0f, 0.25f, 1.0f})
    {
        view.SetNormalisedPosition({0, at});
        Loop.Step(0.02);
        const int first = int((1 - at) * 994);
        ASSERT_TRUE(list.RowAt(first + 1)) << at;
        EXPECT_EQ(list.RowAt(first + 1)->Name, std::to_string(first + 1));
        EXPECT_NEAR(list.RowAt(first + 1)->Position().Y, 1260 - 150 + (1 - at) * 99'400 - float(first) * 100, 1);
    }
    EXPECT_LE(view.Content->Owner().Children().size(), 8u);
    const SceneObject* pressed = list.RowAt(997);
    list.SetRowCount(999);
    EXPECT_EQ(list.RowAt(997), pressed) << "new content must not take a row from under the finger";
    list.Clear();
    EXPECT_EQ(list.RowAt(0), nullptr);

    list.SetRowCount(100);
    list.ScrollTo(99);
    view.Owner().Get<Rectangle>().SetSizeDelta({400, 300});
    Loop.Step(0.02);
    EXPECT_TRUE(list.RowAt(99)) << "what was scrolled to stays in a view that shrinks";
    list.ScrollTo(50);
    const Vector2 place = view.Content->AnchoredPosition();
    view.Owner().Get<Rectangle>().SetSizeDelta({400, 220});
    Loop.Step(0.02);
    EXPECT_EQ(view.Content->AnchoredPosition(), place) << "the list must not jump when the row stays whole";
    view.SetNormalisedPosition({0, 1});
    view.Owner().Get<Rectangle>().SetSizeDelta({400, 600});
    Loop.Step(0.02);
    EXPECT_TRUE(list.RowAt(0)) << "until somebody scrolls";
}

TEST_F(Widget, OverlaysLetTouchesThroughTheirHoles)
{
    SceneObject& button = MakeTouchable("Button", Sheet, {100, 100});
    SceneObject& dark = Make("Dark", Sheet, {1080, 1920}).Owner();
    OverlayHole hole;
    hole.Target = button.Get<Rectangle>();
    hole.Margin = {10, 10};
    dark.Add<Overlay>().Holes = {hole};
    EXPECT_EQ(Finger.HitAll(ScreenCentre).front(), &button);
    EXPECT_EQ(Finger.HitAll(ScreenCentre + Vector2{70, 0}).front(), &dark);
    button.SetPosition({240, 960});
    EXPECT_EQ(Finger.HitAll({240, 960}).front(), &button) << "the hole follows";
    dark.Get<Overlay>().Holes[0].LetsThrough = false;
    EXPECT_EQ(Finger.HitAll({240, 960}).front(), &dark);
}
}  // namespace
