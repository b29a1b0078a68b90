#include "Meta/Teams/PlayerText.h"

#include "Engine/Base/Utf8.h"
#include <algorithm>

static std::u32string ShortenedTo(size_t longest, std::string_view text)
{
    std::u32string characters = FromUtf8(text);
    if (characters.size() > longest) characters.replace(longest, characters.npos, U"…");
    return characters;
}

std::string PlayerText::Name(std::string_view text)
{
    constexpr size_t Longest = 32;
    std::u32string name = ShortenedTo(Longest, text);
    std::ranges::replace(name, U'\n', U' ');
    return ToUtf8(name);
}

std::string PlayerText::Message(std::string_view text)
{
    constexpr size_t Longest = 300;
    constexpr int MostLineBreaks = 8;
    std::u32string message = ShortenedTo(Longest, text);
    int lineBreaks = 0;
    for (char32_t& character : message)
        if (character == U'\n' && ++lineBreaks > MostLineBreaks) character = U' ';
    return ToUtf8(message);
}
