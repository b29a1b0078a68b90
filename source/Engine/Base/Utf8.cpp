#include "Engine/Base/Utf8.h"
#include <algorithm>
#include <cstdint>

namespace
{
struct Sequence
{
    size_t Length;  // by its first byte; 0 when none begins so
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
