#pragma once
#include <string>
#include <string_view>

// The text with the value in place of every mark. A mark in the value stays as it is.
inline std::string FillIn(std::string_view text, std::string_view value, std::string_view mark = "#")
{
    std::string filled(text);
    for (size_t at = 0; (at = filled.find(mark, at)) != std::string::npos; at += value.size())
        filled.replace(at, mark.size(), value);
    return filled;
}
