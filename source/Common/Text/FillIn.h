#pragma once
#include <string>
#include <string_view>

// The text with the value in place of every "#". A "#" in the value stays as it is.
inline std::string FillIn(std::string_view text, std::string_view value)
{
    std::string filled;
    for (char letter : text)
        if (letter == '#') filled += value;
        else filled += letter;
    return filled;
}
