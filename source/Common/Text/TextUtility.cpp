#include "Common/Text/TextUtility.h"
#include "Common/Text/ScrivoCore.h"
#include "Engine/Base/Utf8.h"
#include <algorithm>

namespace
{
bool IsAllowedSign(char32_t c)
{
    return (c >= U'0' && c <= U'9') || (c >= U'A' && c <= U'Z') || (c >= U'a' && c <= U'z') ||
           (c >= U'!' && c <= U'+') ||
           std::u32string_view(U"_.{}~`^,=<>?[\u060C\u061B\u061F").find(c) != std::u32string_view::npos;
}

bool IsPersianDigit(char32_t c) { return (c >= 0x06F0 && c <= 0x06F9) || (c >= 0x0660 && c <= 0x0669); }
bool IsDigit(char32_t c) { return (c >= U'0' && c <= U'9') || IsPersianDigit(c); }

// The sign in 9:30 or 3/5, which would be other numbers without it.
bool IsWithinNumber(std::u32string_view text, size_t at)
{
    return std::u32string_view(U":/\u066B\u066C").find(text[at]) != text.npos && at > 0 && at + 1 < text.size() &&
           IsDigit(text[at - 1]) && IsDigit(text[at + 1]);
}

// An Arabic yeh and a hamza above a heh, which some keyboards type: without them words would lose their end.
bool IsWordEnd(char32_t c) { return c == 0x0649 || c == 0x0654 || c == 0x06C0; }
}  // namespace

bool TextUtility::IsAlphaNumeric(std::string_view str)
{
    return std::ranges::any_of(FromUtf8(str), IsAllowedSign) || str.find("/@-]") != str.npos;
}

std::string TextUtility::GetValidString(std::string_view input)
{
    const std::u32string text = FromUtf8(input);
    std::u32string valid;
    for (size_t at = 0; at < text.size(); ++at)
    {
        const char32_t c = text[at];
        if (IsAllowedSign(c) || ScrivoCore::IsRTLCharacter(c) || IsPersianDigit(c) || IsWordEnd(c) || c == U'-' ||
            c == U'\n' || c == U' ' || IsWithinNumber(text, at))
            valid += c;
    }
    return ToUtf8(valid);
}
