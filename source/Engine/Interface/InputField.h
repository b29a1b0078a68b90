#pragma once
#include "Engine/Draw/Text.h"
#include "Engine/Interface/Keyboard.h"
#include "Engine/Interface/PointerEvents.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Services/Topic.h"

class Pointer;

// A line of text that players type. The caret is counted from the end, in characters: 0 is behind the last one.
class InputField : public Component, public IPointerClick
{
public:
    struct CaretMove
    {};
    int Limit = 0;  // characters; 0: none
    bool ReadOnly = false, Interactable = true;
    bool ShowsText = true;                  // off: a text of the game shapes and shows it
    Topic<std::string> Changed, Submitted;  // assignments from code change it too
    Topic<CaretMove> CaretMoved;            // without a change of the text
    size_t ShownBehindCaret = 0;            // shown characters behind the caret; set by the shaper
    // Set by a shaper that draws some words the other way round: from a place in the value to that among the characters
    // as they are drawn, and back.
    std::function<size_t(size_t caret)> Turned = std::identity();

    const std::string& Value() const { return _value; }
    void Set(std::string value);
    void Focus();  // opens the keyboard
    bool IsFocused() const { return _keyboard->Focused() == this; }
    void FocusChanged();
    bool IsRightToLeft() const { return _text && _text->RightToLeft; }

    size_t Caret() const { return _behindCaret; }
    void MoveCaret(int characters);  // above 0 towards the end
    void SelectAll() { _isSelected = !_value.empty(); }
    bool IsSelected() const { return _isSelected; }  // the whole text: what is typed takes its place
    void Insert(std::string_view text);              // as much as the limit allows
    void Erase(int characters);                      // above 0 those behind the caret, below 0 those before it

    void PointerClick(PointerEvent& event) override;
    void Created() override { Show(); }
    void LateUpdate() override;
    void OnDisabled() override;
    void Fields(FieldList& f) override;

private:
    void Change(const std::u32string& characters, size_t behindCaret);
    void Show();
    void ShowCaret();

    std::string _value;
    size_t _behindCaret = 0;
    bool _isSelected = false;
    double _touchedAt = 0;          // real time: the caret does not blink while it is on its way
    Ref<Text> _text;                // that shows the value; also when the game sets it
    Ref<Rectangle> _caret;          // inside the text
    Ref<Rectangle> _selection;      // inside the text; covers it while it is selected
    Ref<SceneObject> _placeholder;  // shown while it is empty
    Service<Keyboard> _keyboard;
    Service<Pointer> _pointer;
};
