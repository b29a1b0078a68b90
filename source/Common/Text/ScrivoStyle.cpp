#include "Common/Text/ScrivoStyle.h"
#include "Engine/Scene/Template.h"

const NameTable& NamesOf(TextStyle)
{
    static const NameTable names{
        "Primary_Medium_BigDisplay",
        "Primary_Medium_Display",
        "Primary_Medium_Title",
        "Primary_Medium_Header",
        "Primary_Medium_Body",
        "Primary_Medium_SubBody",
        "Primary_Medium_Sub",
        "Primary_Bold_BigDisplay",
        "Primary_Bold_Display",
        "Primary_Bold_Title",
        "Primary_Bold_Header",
        "Primary_Bold_Body",
        "Primary_Bold_SubBody",
        "Primary_Bold_Sub",
        "Secondary_Medium_BigDisplay",
        "Secondary_Medium_Display",
        "Secondary_Medium_Title",
        "Secondary_Medium_Header",
        "Secondary_Medium_Body",
        "Secondary_Medium_SubBody",
        "Secondary_Medium_Sub",
        "Secondary_Bold_BigDisplay",
        "Secondary_Bold_Display",
        "Secondary_Bold_Title",
        "Secondary_Bold_Header",
        "Secondary_Bold_Body",
        "Secondary_Bold_SubBody",
        "Secondary_Bold_Sub",
        "Tertiary_Medium_BigDisplay",
        "Tertiary_Medium_Display",
        "Tertiary_Medium_Title",
        "Tertiary_Medium_Header",
        "Tertiary_Medium_Body",
        "Tertiary_Medium_SubBody",
        "Tertiary_Medium_Sub",
        "Tertiary_Bold_BigDisplay",
        "Tertiary_Bold_Display",
        "Tertiary_Bold_Title",
        "Tertiary_Bold_Header",
        "Tertiary_Bold_Body",
        "Tertiary_Bold_SubBody",
        "Tertiary_Bold_Sub",
        "Orange_Medium_BigDisplay",
        "Orange_Medium_Display",
        "Orange_Medium_Title",
        "Orange_Medium_Header",
        "Orange_Medium_Body",
        "Orange_Medium_SubBody",
        "Orange_Medium_Sub",
        "Orange_Bold_BigDisplay",
        "Orange_Bold_Display",
        "Orange_Bold_Title",
        "Orange_Bold_Header",
        "Orange_Bold_Body",
        "Orange_Bold_SubBody",
        "Orange_Bold_Sub",
        "White_Medium_BigDisplay",
        "White_Medium_Display",
        "White_Medium_Title",
        "White_Medium_Header",
        "White_Medium_Body",
        "White_Medium_SubBody",
        "White_Medium_Sub",
        "White_Bold_BigDisplay",
        "White_Bold_Display",
        "White_Bold_Title",
        "White_Bold_Header",
        "White_Bold_Body",
        "White_Bold_SubBody",
        "White_Bold_Sub",
    };
    return names;
}

void StyleSettings::Fields(FieldList& f)
{
    f("OverrideFont", OverrideFont)("OverrideSize", OverrideSize)("OverrideColor", OverrideColor);
}

void ScrivoStyle::SetStyle()
{
    if (!_txtTarget) _txtTarget = Owner().Find<Text>();
    if (!_txtTarget) return;
    const std::string name = NameOf(Style);
    if (!_txtReference || _reference->Root().Name != name)
    {
        Log::Info("Load Style {0}", name);
        _txtReference = nullptr;
        _reference = _assets->Find<Template>("styles/" + name);
        if (_reference) _txtReference = _reference->Root().Find<Text>();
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
        names.emplace_back(std::move(name), static_cast<int>(entry.Value));
    }
    return names;
}

void ScrivoStyle::Fields(FieldList& f)
{
    f("Style", Style)("AdvanceSettings", AdvanceSettings)("_txtTarget", _txtTarget);
}
