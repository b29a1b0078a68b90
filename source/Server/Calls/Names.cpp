#include "Server/Calls/Names.h"
#include "Engine/Base/Utf8.h"

namespace Server
{
static bool SeparatesWords(char32_t letter)
{
    constexpr std::u32string_view Blanks = U" \t\n\r\u2028\u2029";
    return Blanks.find(letter) != Blanks.npos;
}

static bool IsControlCharacter(char32_t letter) { return letter < 0x20 || (letter >= 0x7f && letter <= 0x9f); }

// Embeddings and overrides, then isolates.
static bool SetsDirection(char32_t letter)
{
    return (letter >= 0x202a && letter <= 0x202e) || (letter >= 0x2066 && letter <= 0x2069);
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
    return ToUtf8(name);
}
}  // namespace Server
