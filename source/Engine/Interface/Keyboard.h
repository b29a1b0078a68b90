#pragma once
#include "Engine/Scene/Scene.h"

union SDL_Event;
class InputField;

// What is typed goes to the field that has the focus: a service.
class Keyboard : public Object
{
public:
    void Type(std::string_view text);
    void Erase();  // the character before the caret
    void Submit();
    InputField* Focused() const { return _focused.Get(); }
    void Focus(InputField* field);        // none: the keyboard goes
    void Handle(const SDL_Event& event);  // what the window receives

private:
    Ref<InputField> _focused;
};
