#pragma once
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/FillIn.h"

// A text about the pass, with its name wherever a "#" stands.
inline std::string PassText(const DynamicTexts& texts, std::string_view key)
{
    return FillIn(texts.GetText(key), texts.GetText("ZestlePass_Name"));
}
