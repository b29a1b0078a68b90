#pragma once
enum class CharacterKind : unsigned char { Other, Letter, CasedLetter, Digit, Number, Punctuation, Symbol, Space };

// Characters beyond U+FFFF (emoji above all) are Other.
CharacterKind KindOf(char32_t character);
