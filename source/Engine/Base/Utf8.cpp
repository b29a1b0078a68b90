#include "Engine/Base/Utf8.h"
#include <algorithm>
#include <cstdint>

namespace
{
struct Sequence
{
    size_t Length;  // in bytes, from the lead byte; 0 for an invalid lead byte
    size_t Good;    // bytes that fit
};

Sequence SequenceAt(std::string_view text, size_t at)
{
    uint8_t first = uint8_t(text[at]);
    size_t length = first < 0x80 ? 1 : first < 0xc2 ? 0 : first < 0xe0 ? 2 : first < 0xf0 ? 3 : first < 0xf5 ? 4 : 0;
    size_t good = std::min<size_t>(length, 1);
    for (; good && good < length && at + good < text.size(); ++good)
    {
        uint8_t next = uint8_t(text[at + good]);
        bool isSecond = good == 1;  // the second byte rules out overlong forms and surrogates
        uint8_t least = isSecond && first == 0xe0 ? 0xa0 : isSecond && first == 0xf0 ? 0x90 : 0x80;
        uint8_t most = isSecond && first == 0xed ? 0x9f : isSecond && first == 0xf4 ? 0x8f : 0xbf;
        if (next < least || next > most) break;
    }
    return {length, good};
}
}  // namespace

size_t Utf8Length(std::string_view text, size_t at)
{
    auto [length, good] = SequenceAt(text, at);
    return good == length ? length : 0;
}

char32_t NextCharacter(std::string_view text, size_t& at)
{
    auto [length, good] = SequenceAt(text, at);
    size_t begin = at;
    at += std::max<size_t>(good, 1);
    if (length == 0 || good < length) return U'\uFFFD';

    char32_t character = uint8_t(text[begin]) & (length == 1 ? 0x7f : 0x7f >> length);
    for (size_t i = 1; i < length; ++i) character = character << 6 | (text[begin + i] & 0x3f);
    return character;
}

std::string CleanUtf8(std::string text)
{
    std::string clean;
    size_t kept = 0;
    for (size_t i = 0; i < text.size();)
    {
        auto [length, good] = SequenceAt(text, i);
        if (length == 0 || good < length)
        {
            clean.append(text, kept, i - kept).append("\uFFFD");
            kept = i + std::max<size_t>(good, 1);
        }
        i += std::max<size_t>(good, 1);
    }
    return kept == 0 ? text : clean.append(text, kept);
}

std::u32string FromUtf8(std::string_view text)
{
    std::u32string characters;
    characters.reserve(text.size());
    for (size_t at = 0; at < text.size();) characters += NextCharacter(text, at);
    return characters;
}

std::string ToUtf8(std::u32string_view text)
{
    std::string bytes;
    bytes.reserve(text.size() * 2);
    for (char32_t c : text)
    {
        int more = c < 0x80 ? 0 : c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
        constexpr uint8_t marks[] = {0, 0xc0, 0xe0, 0xf0};
        bytes += char(marks[more] | c >> 6 * more);
        while (more-- > 0) bytes += char(0x80 | (c >> 6 * more & 0x3f));
    }
    return bytes;
}
