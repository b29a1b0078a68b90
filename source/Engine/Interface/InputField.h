#pragma once
#include "Engine/Draw/Text.h"
#include "Engine/Interface/Keyboard.h"
#include "Engine/Interface/PointerEvents.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Services/Topic.h"

// A line of text that players type.
class InputField : public Component, public IPointerClick
{
public:
    int Limit = 0;  // characters; 0: none
    bool ReadOnly = false, Interactable = true;
    bool ShowsText = true;                  // off: a text of the game shapes and shows it
    Topic<std::string> Changed, Submitted;  // assignments from code change it too

    void Init(Keyboard& keyboard) { _keyboard = &keyboard; }
    const std::string& Value() const { return _value; }
    void Set(std::string value);
    void Focus();  // opens the keyboard
    bool IsFocused() const { return _keyboard->Focused() == this; }
    void FocusChanged() { Show(); }

    void PointerClick(PointerEvent& event) override;
    void Created() override { Show(); }
    void LateUpdate() override;
    void OnDisabled() override;
    void Fields(FieldList& f) override;

private:
    void Show();
    std::string _value;
    Ref<Text> _text;                // that shows the value; also when the game sets it
    Ref<Rectangle> _caret;          // inside the text; blinks behind what was typed
    Ref<SceneObject> _placeholder;  // shown while it is empty
    Keyboard* _keyboard = nullptr;
};
