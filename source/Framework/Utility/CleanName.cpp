#include "Framework/Utility/CleanName.h"
#include "Engine/Base/Utf8.h"
#include <algorithm>

// Blanks of all widths, and ends of lines.
static bool SeparatesWords(char32_t letter)
{
    constexpr std::u32string_view Blanks = U" \t\n\r\u00a0\u2028\u2029\u202f\u205f\u3000";
    return Blanks.find(letter) != Blanks.npos || (letter >= 0x2000 && letter <= 0x200a);
}

static bool IsControlCharacter(char32_t letter) { return letter < 0x20 || (letter >= 0x7f && letter <= 0x9f); }

// Embeddings and overrides, then isolates.
static bool SetsDirection(char32_t letter)
{
    return (letter >= 0x202a && letter <= 0x202e) || (letter >= 0x2066 && letter <= 0x2069);
}

// Joiners and variants only change the letters beside them.
static bool IsUnseen(char32_t letter)
{
    return letter == ' ' || (letter >= 0x200b && letter <= 0x200f) || (letter >= 0x2060 && letter <= 0x2065) ||
           (letter >= 0xfe00 && letter <= 0xfe0f) || letter == 0xfeff;
}

std::string CleanName(std::string_view text)
{
    std::u32string name;
    for (char32_t letter : FromUtf8(text))
    {
        if (SeparatesWords(letter))
        {
            if (!name.empty() && !name.ends_with(U' ')) name += U' ';
        }
        else if (!IsControlCharacter(letter) && !SetsDirection(letter)) name += letter;
    }
    if (name.ends_with(U' ')) name.pop_back();
    return std::ranges::all_of(name, IsUnseen) ? "" : ToUtf8(name);
}
