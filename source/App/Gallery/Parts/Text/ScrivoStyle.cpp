#include "App/Gallery/Parts/Text/ScrivoStyle.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Scene/Template.h"

const NameTable& NamesOf(TextStyle) { return EnumTable<TextStyle>(); }

void StyleSettings::Fields(FieldList& f) { f.FIELDS(OverrideFont, OverrideSize, OverrideColor); }

void ScrivoStyle::SetStyle()
{
    if (!_txtTarget) _txtTarget = Owner().Find<Text>();
    if (!_txtTarget) return;
    const std::string name = NameOf(Style);
    if (!_txtReference || _txtReference->Owner().Name != name)
    {
        Log::Info("Load Style {0}", name);
        _reference = _assets->Find<Template>("gallery/text-styles");
        const SceneObject* style = _reference ? _reference->Root().Child(name) : nullptr;
        _txtReference = style ? style->Find<Text>() : nullptr;
    }
    if (!_txtReference)
    {
        Log::Error("Cant load text style: {0}", name);
        return;
    }
    if (AdvanceSettings.OverrideFont)
    {
        _txtTarget->Face = _txtReference->Face;
        _txtTarget->Outline = _txtReference->Outline;
        _txtTarget->OutlineWidth = _txtReference->OutlineWidth;
    }
    if (AdvanceSettings.OverrideSize)
    {
        _txtTarget->FitSize = _txtReference->FitSize;
        _txtTarget->MinSize = _txtReference->MinSize;
        _txtTarget->MaxSize = _txtReference->MaxSize;
        _txtTarget->Size = _txtReference->Size;
    }
    if (AdvanceSettings.OverrideColor) _txtTarget->Tint = _txtReference->Tint;
}

std::vector<std::pair<std::string, int>> ScrivoStyle::GetNames()
{
    std::vector<std::pair<std::string, int>> names;
    for (const auto& entry : NamesOf(TextStyle{}).Entries())
    {
        std::string name(entry.Name);
        std::ranges::replace(name, '_', '/');
        names.emplace_back(std::move(name), int(entry.Value));
    }
    return names;
}

void ScrivoStyle::Fields(FieldList& f) { f.FIELDS(Style, AdvanceSettings, _txtTarget); }
