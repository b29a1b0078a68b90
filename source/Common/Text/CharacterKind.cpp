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
