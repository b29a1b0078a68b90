#include "Common/Text/CharacterKind.h"
#include <algorithm>
#include <cstdint>
#include <iterator>

namespace
{
struct Range
{
    uint16_t From, To;
    CharacterKind Kind;
};

constexpr auto L = CharacterKind::Letter, C = CharacterKind::CasedLetter, D = CharacterKind::Digit,
               N = CharacterKind::Number, P = CharacterKind::Punctuation, Y = CharacterKind::Symbol,
               S = CharacterKind::Space;

// clang-format off
constexpr Range Ranges[] = {
#include "Common/Text/CharacterKinds.inc"
};
// clang-format on
}  // namespace

CharacterKind KindOf(char32_t character)
{
    auto range = std::upper_bound(std::begin(Ranges), std::end(Ranges), character,
        [](char32_t wanted, const Range& r) { return wanted < r.From; });
    return range != std::begin(Ranges) && character <= (--range)->To ? range->Kind : CharacterKind::Other;
}

std::u32string FromUtf8(std::string_view text)
{
    constexpr char32_t Smallest[] = {0, 0x80, 0x800, 0x10000};
    std::u32string out;
    out.reserve(text.size());
    for (size_t i = 0; i < text.size();)
    {
        const auto first = static_cast<unsigned char>(text[i++]);
        const int more = first < 0x80   ? 0
                         : first < 0xC0 ? -1
                         : first < 0xE0 ? 1
                         : first < 0xF0 ? 2
                         : first < 0xF8 ? 3
                                        : -1;
        if (more < 0)
        {
            out += U'\uFFFD';
            continue;
        }
        char32_t character = more == 0 ? first : first & (0x3F >> more);
        int got = 0;
        for (; got < more && i < text.size() && (text[i] & 0xC0) == 0x80; ++got)
            character = character << 6 | (text[i++] & 0x3F);
        const bool sound = got == more && character >= Smallest[more] && character <= 0x10FFFF &&
                           (character < 0xD800 || character > 0xDFFF);
        out += sound ? character : U'\uFFFD';
    }
    return out;
}

std::string ToUtf8(std::u32string_view text)
{
    std::string out;
    out.reserve(text.size() * 2);
    for (char32_t c : text)
    {
        if (c < 0x80) out += static_cast<char>(c);
        else if (c < 0x800) out += {static_cast<char>(0xC0 | c >> 6), static_cast<char>(0x80 | (c & 0x3F))};
        else if (c < 0x10000)
            out += {static_cast<char>(0xE0 | c >> 12), static_cast<char>(0x80 | (c >> 6 & 0x3F)),
                static_cast<char>(0x80 | (c & 0x3F))};
        else
            out += {static_cast<char>(0xF0 | c >> 18), static_cast<char>(0x80 | (c >> 12 & 0x3F)),
                static_cast<char>(0x80 | (c >> 6 & 0x3F)), static_cast<char>(0x80 | (c & 0x3F))};
    }
    return out;
}
