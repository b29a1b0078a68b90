#include "Meta/Teams/ScrollingField.h"

#include "Common/Text/Scrivo.h"
#include "Engine/Base/Utf8.h"
#include "Engine/Data/Fields.h"
#include "Engine/Draw/Text.h"
#include "Engine/Interface/InputField.h"
#include "Engine/Scene/SceneObject.h"

void ScrollingField::Created()
{
    auto& field = Owner().Get<InputField>();
    field.Changed.Subscribe(Life(), [this](const std::string& typed) { ShowEndOf(typed); });
    field.Submitted.Subscribe(Life(), [this, &field](const std::string&) { ShowEndOf(field.Value()); });
}

void ScrollingField::ShowEndOf(const std::string& typed)
{
    constexpr size_t MostShown = 64;  // more never fit, and need not be measured
    const auto& text = _label->Owner().Get<Text>();
    const std::u32string characters = FromUtf8(typed);
    size_t first = characters.size() - std::min(characters.size(), MostShown);
    do _label->SetText(ToUtf8(characters.substr(first)));
    while (text.Measure().X > text.Box.X && ++first < characters.size());
}

void ScrollingField::Fields(FieldList& f) { f("_label", _label); }
