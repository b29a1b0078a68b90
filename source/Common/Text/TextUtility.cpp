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

// An Arabic yeh and a hamza above a heh, which some keyboards type: without them words would lose their end.
bool IsWordEnd(char32_t c) { return c == 0x0649 || c == 0x0654 || c == 0x06C0; }
}  // namespace

bool TextUtility::IsAlphaNumeric(std::string_view str)
{
    return std::ranges::any_of(FromUtf8(str), IsAllowedSign) || str.find("/@-]") != str.npos;
}

std::string TextUtility::GetValidString(std::string_view input)
{
    std::u32string text = FromUtf8(input);
    std::erase_if(text, [](char32_t c) {
        return !IsAllowedSign(c) && !ScrivoCore::IsRTLCharacter(c) && !IsPersianDigit(c) && !IsWordEnd(c) &&
               c != U'-' && c != U'\n' && c != U' ';
    });
    return ToUtf8(text);
}
