/*
 * Turns bytes into pairs of lower-case hexadecimal digits and back, one digit table serving both
 * ways.
 */
#include "Framework/Utility/Hex.h"

static constexpr std::string_view LowerHexDigits = "0123456789abcdef";

std::string ToHex(std::string_view bytes)
{
    std::string text;
    text.reserve(bytes.size() * 2);
    // Unsigned, because a negative char would index outside the table; the byte 0xAF becomes "af".
    for (unsigned char byte : bytes) text += {LowerHexDigits[byte >> 4], LowerHexDigits[byte & 15]};
    return text;
}

std::optional<std::string> FromHex(std::string_view text)
{
    if (text.size() % 2 != 0) return std::nullopt;
    std::string bytes;
    for (size_t i = 0; i < text.size(); i += 2)
    {
        size_t high = LowerHexDigits.find(text[i]), low = LowerHexDigits.find(text[i + 1]);
        // Upper-case digits end here too, since the table lacks them.
        if (high == text.npos || low == text.npos) return std::nullopt;
        bytes += char(high << 4 | low);
    }
    return bytes;
}
