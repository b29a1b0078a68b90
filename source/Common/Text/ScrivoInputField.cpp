#include "Common/Text/ScrivoInputField.h"
#include "Common/Text/CharacterKind.h"
#include "Engine/Base/Utf8.h"
#include "Engine/Interface/InputField.h"

// Inside the Latin words and numbers of a Persian text the caret is as far from one end as it is drawn from the other.
static size_t TurnedInWord(std::u32string_view text, size_t caret)
{
    auto isLatin = [](char32_t c) {
        const CharacterKind kind = KindOf(c);
        return kind == CharacterKind::CasedLetter || kind == CharacterKind::Digit;
    };
    size_t first = caret, last = caret;
    while (first > 0 && !ScrivoCore::IsRTLCharacter(text[first - 1])) --first;
    while (last < text.size() && !ScrivoCore::IsRTLCharacter(text[last])) ++last;
    while (first < last && !isLatin(text[first])) ++first;
    while (first < last && !isLatin(text[last - 1])) --last;
    return caret < first || caret > last ? caret : first + last - caret;
}

void ScrivoInputField::Created()
{
    if (!_inputField) return;
    _inputField->Turned = [this](size_t caret) {
        return _inputField->IsRightToLeft() ? TurnedInWord(FromUtf8(_inputField->Value()), caret) : caret;
    };
    _inputField->Changed.Subscribe(Life(), [this](const std::string& text) { InputField_OnValueChanged(text); });
    _inputField->Submitted.Subscribe(Life(), [this](const std::string& text) { InputField_OnValueChanged(text); });
    _inputField->CaretMoved.Subscribe(Life(), [this](auto) { InputField_OnValueChanged(_inputField->Value()); });
    InputField_OnValueChanged(_inputField->Value());
}

// A lam and its alef are drawn as one.
size_t ScrivoInputField::CountShownBehind(std::u32string_view text, size_t caret)
{
    if (!ScrivoCore::IsRTLInput(ToUtf8(text))) return text.size() - caret;
    const std::string behind = ToUtf8(text.substr(TurnedInWord(text, caret)));
    return FromUtf8(ScrivoCore::Fix(behind, NumberMode::Context)).size();
}

void ScrivoInputField::InputField_OnValueChanged(const std::string& text)
{
    if (_txtText) _txtText->SetText(text);
    const std::u32string typed = FromUtf8(_inputField->Value());
    _inputField->ShownBehindCaret = CountShownBehind(typed, typed.size() - _inputField->Caret());
}

void ScrivoInputField::Fields(FieldList& f) { f("inputField", _inputField)("txtText", _txtText); }
