#include "Common/Controls/BaseBoard.h"
#include "Common/Controls/KeyNavigation.h"
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Text/Scrivo.h"
#include "Common/Toolkit/Stage.h"
#include "Engine/Interface/Group.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/InputField.h"
#include "Engine/Interface/Shadow.h"
#include "Engine/Sound/Sounds.h"
#include <SDL2/SDL_events.h>

namespace
{
struct Controls : ToolkitStage
{
    SceneObject& Make(const std::string& address)
    {
        return Project->Get<Assets>().Load<Template>(address)->Copy(*Project, Sheet);
    }
    Button& ButtonAt(Vector2 place)
    {
        SceneObject& button = Make("kit/button-go");
        button.Get<Rectangle>().SetAnchoredPosition(place);
        return button.Get<Button>();
    }
};

TEST_F(Controls, TheBackKeyClicksTheTopmostCloseButtonOnly)
{
    std::string closed;
    for (const char* name : {"lower", "upper"})
    {
        SceneObject& dialog = Make("dialogs/dialog");
        dialog.SetIndex(0);  // updated first, drawn by its order
        dialog.Get<Canvas>().Order += int(Sheet.Children().size());
        dialog.Child("Window/Close")->Get<Button>().AddListener([&closed, &dialog, name] {
            closed += name;
            dialog.SetActive(false);
        });
    }
    Step(1);
    for (const char* expected : {"upper", "upperlower", "upperlower"})
    {
        Finger.PressBack();
        Step(0.1);
        EXPECT_EQ(closed, expected);
    }
}

TEST_F(Controls, WhatIsHiddenInTheFrameOfTheBackKeyLeavesTheNextKeyToOthers)
{
    SceneObject &hidden = Make("dialogs/dialog"), &dialog = Make("dialogs/dialog");
    dialog.SetActive(false);
    int clicks = 0;
    dialog.Child("Window/Close")->Get<Button>().AddListener([&] { ++clicks; });
    Step(1);
    Finger.PressBack();
    CancelSource frame;
    Loop.Every(FrameLoop::Hook::Tick, frame.Token(), [&] { hidden.SetActive(false); });
    Step();
    frame.Cancel();
    dialog.SetActive(true);
    Step(1);
    Finger.PressBack();
    Step();
    EXPECT_EQ(clicks, 1);
}

TEST_F(Controls, AListKeepsItsRowsAndShowsWhenItIsEmpty)
{
    SceneObject& object = Copy(R"({"name": "List", "components": [{"type": "Rectangle"},
        {"type": "BaseBoard", "boardItem": "kit/label", "Empty": "Nothing"}], "children": [{"name": "Nothing"}]})");
    auto& list = object.Get<BaseBoard>();
    auto fill = [](Text& row, const char* word) { row.Value = word; };
    list.Show<Text>(std::array{"a", "b", "c"}, fill);
    const Ref<SceneObject> first = list.RowAt(0), last = list.RowAt(2);
    list.Show<Text>(std::array{"d", "e"}, fill);
    EXPECT_EQ(first->Get<Text>().Value, "d");
    EXPECT_FALSE(last->IsActive());
    EXPECT_FALSE(object.Child("Nothing")->IsActive());
    list.SetCount(0);
    Step();
    EXPECT_FALSE(first);
    EXPECT_TRUE(object.Child("Nothing")->IsActive());
}

TEST_F(Controls, ArrowsRepeatAfterHalfASecondAndPassOverDeadButtons)
{
    auto& keys = Project->Add<KeyNavigation>(*Project);
    Button &first = ButtonAt({0, 0}), &dead = ButtonAt({0, -200}), &second = ButtonAt({0, -400}),
           &third = ButtonAt({0, -600});
    dead.Interactable = false;
    int clicks = 0;
    third.AddListener([&] { ++clicks; });
    Step();
    keys.Hold({0, -1});
    Step(0.45);
    EXPECT_EQ(keys.Selected(), &first.Owner());
    Step(0.1);
    EXPECT_EQ(keys.Selected(), &second.Owner());
    Step(0.1);
    keys.Hold({});
    keys.Submit();
    Step(0.1);
    EXPECT_EQ(clicks, 1);
    Tap({5, 5});
    EXPECT_EQ(keys.Selected(), nullptr);
}

TEST_F(Controls, TabBeginsWithWhatADialogIsAbout)
{
    auto& keys = Project->Add<KeyNavigation>(*Project);
    SceneObject& window = *Make("dialogs/dialog").Child("Window");
    std::vector<SceneObject*> buttons;
    for (float y : {-100.f, -300.f, 800.f})  // the last one stands above the window, as a counter of coins does
    {
        buttons.push_back(&Project->Get<Assets>().Load<Template>("kit/button-go")->Copy(*Project, window));
        buttons.back()->Get<Rectangle>().SetAnchoredPosition({0, y});
    }
    buttons.push_back(window.Child("Close"));
    Step(1);
    for (size_t i = 0; i < 5; ++i)
    {
        keys.Tab(false);
        EXPECT_EQ(keys.Selected(), buttons[i % buttons.size()]) << i;
    }
}

TEST_F(Controls, AButtonSoundsOnlyWhileItCanBePressed)
{
    ButtonAt({});
    auto& dialog = Sheet.Add<Group>();
    const auto& sounds = Project->Get<Sounds>();
    dialog.Interactable = false;
    Tap({540, 960});
    EXPECT_EQ(sounds.Playing(), 0u);
    dialog.Interactable = true;
    Tap({540, 960});
    EXPECT_EQ(sounds.Playing(), 1u);
}

TEST_F(Controls, AMouseEntersAndLeavesWithoutAPress)
{
    struct Hovered : Component, IPointerEnter, IPointerExit
    {
        void PointerEnter(PointerEvent&) override { Seen += "in "; }
        void PointerExit(PointerEvent&) override { Seen += "out"; }
        std::string Seen;
    };
    Types.Add<Hovered>();
    auto& hovered = ButtonAt({}).Owner().Add<Hovered>();
    for (Vector2 pixel : {Vector2{540, 960}, Vector2{545, 960}, Vector2{5, 5}})
    {
        Finger.MoveTo(pixel);
        Step();
    }
    EXPECT_EQ(hovered.Seen, "in out");
}

TEST_F(Controls, AFieldTakesPersianAndEnglishFromTheKeyboard)
{
    SceneObject& object = Make("kit/field");
    auto& field = object.Get<InputField>();
    auto& keyboard = Project->Get<Keyboard>();
    auto type = [&](std::string_view letters) {
        SDL_Event event{.type = SDL_TEXTINPUT};
        event.text.text[letters.copy(event.text.text, letters.size())] = 0;
        keyboard.Handle(event);
    };
    auto press = [&](SDL_Keycode key) {
        SDL_Event event{.key = {}};
        event.type = SDL_KEYDOWN;
        event.key.keysym.sym = key;
        keyboard.Handle(event);
    };
    field.Limit = 8;
    Step();
    Tap({540, 960});
    for (const char* letter : {"س", "ل", "ا", "م", "ی"}) type(letter);
    press(SDLK_BACKSPACE);
    const Text& shown = object.Child("Typed")->Get<Text>();
    EXPECT_TRUE(shown.RightToLeft);
    EXPECT_EQ(shown.Value, "\ufeb3\ufefc\u0645");  // joined, with the ligature
    type(" Roya");
    EXPECT_EQ(field.Value(), "سلام Roy");
    press(SDLK_ESCAPE);
    EXPECT_FALSE(field.IsFocused());
}

// Behind "سلام " the word is drawn from left to right.
TEST_F(Controls, TheCaretStandsWhereTheNextLetterComesAlsoInALatinWord)
{
    SceneObject& object = Make("kit/field");
    auto& field = object.Get<InputField>();
    auto& shown = object.Child("Typed")->Get<Text>();
    const Rectangle& caret = *object.Child("Typed/Caret")->Find<Rectangle>();
    field.Set("\u0633\u0644\u0627\u0645 Roya");
    Step();
    Tap({540, 960});
    const float end = caret.AnchoredPosition().X;
    field.MoveCaret(-1);
    Step(0.5);  // not a double click
    EXPECT_LT(caret.AnchoredPosition().X, end) << "the other way than in the Persian word";

    const float left = 540 + shown.GapBefore(0).X, letter = shown.GapBefore(3).X - shown.GapBefore(4).X;
    Tap({left - letter / 4, 960});
    EXPECT_EQ(field.Caret(), 4u) << "before the R";
    field.MoveCaret(1);
    field.Insert("o");
    EXPECT_EQ(field.Value(), "\u0633\u0644\u0627\u0645 Rooya");
}

TEST_F(Controls, ClipsMoveAShadowAndChangeAnImagesPicture)
{
    SceneObject& object =
        Copy(R"({"name": "Icon", "components": [{"type": "Rectangle"}, {"type": "Shadow"}, {"type": "Image"},
        {"type": "Timeline", "PlayWhenEnabled": true}, {"type": "PictureClip", "Pictures": ["kit/cross"], "Restores": true, "Length": 1},
        {"type": "ShadowSlideClip", "To": [20, -4], "Curve": "Linear", "Restores": true, "At": 0, "Length": 1}]})");
    Step(0.5);
    EXPECT_NEAR(object.Get<Shadow>().Distance.X, 10, 0.5);
    EXPECT_TRUE(object.Get<Image>().Shown);
    Step(1);
    EXPECT_EQ(object.Get<Shadow>().Distance.X, 0);
    EXPECT_FALSE(object.Get<Image>().Shown);
}

TEST_F(Controls, WhatIsMissingIsNamed)
{
    LogWatch log;
    const auto& options =
        Copy(R"({"name": "Dialog", "components": [{"type": "AnimatedUIOptions"}]})").Get<AnimatedUIOptions>();
    try
    {
        options.CloseButton->Click();
    }
    catch (const Gone& error)
    {
        Log::Error(error.what());
    }
    for (int times = 0; times < 2; ++times) Project->Get<DynamicTexts>().GetText("NoSuchKey");
    EXPECT_EQ(log.Faults(), "Dialog AnimatedUIOptions.CloseButton is not set\nNo text NoSuchKey in DynamicText, en\n");
}
}  // namespace
