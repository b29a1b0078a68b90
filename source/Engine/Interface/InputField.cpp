#include "Engine/Interface/InputField.h"
#include "Engine/Interface/Group.h"
#include <SDL.h>

namespace
{
bool Continues(char byte) { return (byte & 0xC0) == 0x80; }  // the inside of a UTF-8 character
}  // namespace

void Keyboard::Focus(InputField* field)
{
    if (_focused.Get() == field) return;
    const Ref<InputField> before = std::exchange(_focused, field);
    if (field) SDL_StartTextInput();
    else SDL_StopTextInput();
    if (before) before->FocusChanged();
    if (field) field->FocusChanged();
}

void Keyboard::Type(std::string_view text)
{
    if (_focused && !_focused->ReadOnly) _focused->Set(_focused->Value() + std::string(text));
}

void Keyboard::Erase()
{
    if (!_focused || _focused->ReadOnly) return;
    std::string value = _focused->Value();
    while (!value.empty() && Continues(value.back())) value.pop_back();
    if (!value.empty()) value.pop_back();
    _focused->Set(std::move(value));
}

void Keyboard::Submit()
{
    const Ref<InputField> field = _focused;
    if (!field) return;
    Focus(nullptr);
    field->Submitted.Publish(field->Value());
}

void Keyboard::Handle(const SDL_Event& event)
{
    if (event.type == SDL_TEXTINPUT) Type(event.text.text);
    if (event.type != SDL_KEYDOWN) return;
    const SDL_Keycode key = event.key.keysym.sym;
    if (key == SDLK_BACKSPACE) Erase();
    if (key == SDLK_RETURN || key == SDLK_KP_ENTER) Submit();
}

void InputField::Set(std::string value)
{
    size_t end = 0;
    for (int count = 0; end < value.size() && (Limit <= 0 || count < Limit); ++count)
        for (++end; end < value.size() && Continues(value[end]);) ++end;
    value.resize(end);
    if (value == _value) return;
    _value = std::move(value);
    Show();
    Changed.Publish(_value);
}

void InputField::Focus()
{
    if (Interactable && Group::Allows(Owner())) _keyboard->Focus(this);
}

void InputField::PointerClick(PointerEvent&)
{
    if (!ReadOnly) Focus();
}

void InputField::LateUpdate()
{
    if (!_caret || !_text) return;
    constexpr double BlinkTime = 1, SeenTime = 0.6;
    _caret->Owner().SetActive(IsFocused() && std::fmod(Owner().Loop().RealTime(), BlinkTime) < SeenTime);

    const Bounds box = _text->LocalExtent();
    const float width = _text->Value.empty() ? 0 : _text->Measure().X;
    const float left = box.Min.X + (box.Size().X - width) * static_cast<float>(static_cast<int>(_text->Align) % 3) / 2;
    const float gap = _caret->Size().X;
    _caret->SetAnchoredPosition({_text->RightToLeft ? left - gap : left + width + gap, 0});
}

void InputField::OnDisabled()
{
    if (IsFocused()) _keyboard->Focus(nullptr);
}

void InputField::Show()
{
    if (_text && ShowsText) _text->Value = _value;
    if (_placeholder) _placeholder->SetActive(_value.empty() && !(_keyboard && IsFocused()));
}

void InputField::Fields(FieldList& f)
{
    f("Limit", Limit)("ReadOnly", ReadOnly)("Interactable", Interactable)("ShowsText", ShowsText)("Value", _value)(
        "_text", _text)("_placeholder", _placeholder)("_caret", _caret);
}
