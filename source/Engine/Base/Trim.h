#pragma once
#include <algorithm>
#include <string_view>

// The text without the blanks and line ends before and after it.
constexpr std::string_view Trimmed(std::string_view text)
{
    constexpr char Blanks[] = " \t\r\n";
    text.remove_prefix(std::min(text.find_first_not_of(Blanks), text.size()));
    return text.substr(0, text.find_last_not_of(Blanks) + 1);
}
