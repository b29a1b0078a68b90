#include "Common/Text/ScrivoInputField.h"
#include "Engine/Base/Utf8.h"
#include "Engine/Interface/InputField.h"

void ScrivoInputField::Created()
{
    if (!_inputField) return;
    _inputField->Changed.Subscribe(Life(), [this](const std::string& text) { InputField_OnValueChanged(text); });
    _inputField->Submitted.Subscribe(Life(), [this](const std::string& text) { InputField_OnValueChanged(text); });
    _inputField->CaretMoved.Subscribe(Life(), [this](auto) { InputField_OnValueChanged(_inputField->Value()); });
    InputField_OnValueChanged(_inputField->Value());
}

size_t ScrivoInputField::CountShown(std::u32string_view typed)
{
    const std::string text = ToUtf8(typed);
    return ScrivoCore::IsRTLInput(text) ? FromUtf8(ScrivoCore::Fix(text, NumberMode::Context)).size() : typed.size();
}

void ScrivoInputField::InputField_OnValueChanged(const std::string& text)
{
    if (_txtText) _txtText->SetText(text);
    const std::u32string typed = FromUtf8(_inputField->Value());
    _inputField->ShownBehindCaret = CountShown(typed.substr(typed.size() - _inputField->Caret()));
}

void ScrivoInputField::Fields(FieldList& f) { f("inputField", _inputField)("txtText", _txtText); }
