#pragma once
#include "Common/Text/DynamicTexts.h"

// A text about the pass, with its name wherever a "#" stands.
inline std::string PassText(const DynamicTexts& texts, std::string_view key)
{
    const std::string name = texts.GetText("ZestlePass_Name", "");
    std::string text = texts.GetText(key, "");
    for (size_t at = 0; (at = text.find('#', at)) != std::string::npos; at += name.size()) text.replace(at, 1, name);
    return text;
}
