#include "Engine/Interface/InputField.h"
#include "Engine/Base/Utf8.h"
#include "Engine/Interface/Group.h"

void InputField::Set(std::string value)
{
    size_t end = 0;
    for (int count = 0; end < value.size() && (Limit <= 0 || count < Limit); ++count)
        for (++end; end < value.size() && ContinuesUtf8(value[end]);) ++end;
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
    const float left = box.Min.X + (box.Size().X - width) * _text->ShareLeftOfLines();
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
    f("Limit", Limit)("ReadOnly", ReadOnly)("Interactable", Interactable)("ShowsText", ShowsText);
    f("Value", _value)("_text", _text)("_placeholder", _placeholder)("_caret", _caret);
}
