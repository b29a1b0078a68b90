#include "Common/Text/ScrollingField.h"

#include "Common/Text/Scrivo.h"
#include "Common/Text/ScrivoInputField.h"
#include "Engine/Base/Utf8.h"
#include "Engine/Data/Fields.h"
#include "Engine/Draw/Text.h"
#include "Engine/Interface/InputField.h"
#include "Engine/Scene/SceneObject.h"

void ScrollingField::Created()
{
    auto& field = Owner().Get<InputField>();
    field.Changed.Subscribe(Life(), [this, &field](const std::string&) { ShowAroundCaret(field); });
    field.Submitted.Subscribe(Life(), [this, &field](const std::string&) { ShowAroundCaret(field); });
    field.CaretMoved.Subscribe(Life(), [this, &field](auto) { ShowAroundCaret(field); });
}

// What is shown stays in its place until the caret leaves it or there is room to spare.
void ScrollingField::ShowAroundCaret(InputField& field)
{
    const auto& text = _label->Owner().Get<Text>();
    const std::u32string characters = FromUtf8(field.Value());
    auto fits = [&](size_t first, size_t end) {
        _label->SetText(ToUtf8(characters.substr(first, end - first)));
        return text.Measure().X <= text.Box.X;
    };
    const size_t caret = characters.size() - field.Caret();
    _first = std::min(_first, caret);
    while (_first < caret && !fits(_first, caret)) ++_first;
    size_t end = caret;
    while (end < characters.size() && fits(_first, end + 1)) ++end;
    while (_first > 0 && end == characters.size() && fits(_first - 1, end)) --_first;
    fits(_first, end);
    const auto shown = std::u32string_view(characters).substr(_first, end - _first);
    field.ShownBehindCaret = ScrivoInputField::CountShownBehind(shown, caret - _first);
}

void ScrollingField::Fields(FieldList& f) { f.FIELDS(_label); }
