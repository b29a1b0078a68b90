#pragma once
#include <string>
#include <string_view>

enum class CharacterKind : unsigned char { Other, Letter, CasedLetter, Digit, Number, Punctuation, Symbol, Space };

// Characters beyond U+FFFF (emoji above all) are Other.
CharacterKind KindOf(char32_t character);

// Broken bytes become U+FFFD.
std::u32string FromUtf8(std::string_view text);
std::string ToUtf8(std::u32string_view text);
