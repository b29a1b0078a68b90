/*
 * Brings the texts on screen and the words of a tour into one plain form and compares them. Plain
 * does this for both sides, so Matches needs no knowledge of language, digits or markup. A pattern
 * made from a key looks up the text, puts the given values in its places and leaves * where a
 * value is missing.
 */
#include "App/Tour/TextPattern.h"
#include "Common/Text/Language.h"
#include "Engine/Base/Utf8.h"

namespace
{
bool IsLatinDigit(char32_t code) { return code >= '0' && code <= '9'; }

char32_t InLatinSigns(char32_t code)
{
    if (code == U'٪') return '%';
    if (code == U'×') return 'x';
    if (code >= U'۰' && code <= U'۹') return '0' + (code - U'۰');
    if (code >= U'٠' && code <= U'٩') return '0' + (code - U'٠');
    return code;
}

size_t LengthOfTag(std::u32string_view text)
{
    for (std::u32string_view tag : {U"<color=", U"</color", U"<size=", U"</size", U"<sprite="})
        if (text.starts_with(tag)) return text.find('>') + 1;  // 0 when it is never closed
    return 0;
}

// "Key" is looked for among the texts that code shows, "Table:Key" in another table.
std::string TextOfKey(const std::string& name, const Language& language)
{
    const size_t colon = name.find(':');
    const auto table = language.Table(colon == name.npos ? "DynamicText" : name.substr(0, colon));
    // Without a colon, npos + 1 wraps to 0, so the whole name is the key.
    const std::string key = name.substr(colon + 1);
    if (!table || !table->contains(key)) throw std::runtime_error("there is no text " + name);
    return table->find(key)->second;
}

// The places of a text are # and {0} to {9}.
std::string WithValues(const std::string& text, Words values)
{
    // A # takes the next value in turn, while {1} takes the second and leaves that count alone.
    auto value = [&](size_t index) { return index < values.size() ? values[index] : "*"; };
    std::string filled;
    for (size_t at = 0, next = 0; at < text.size(); ++at)
    {
        const bool isNumbered =
            text[at] == '{' && IsLatinDigit(char32_t(text[at + 1])) && text.find('}', at) != text.npos;
        if (isNumbered)
        {
            filled += value(size_t(text[at + 1] - '0'));
            at = text.find('}', at);
        }
        else if (text[at] == '#') filled += value(next++);
        else filled += text[at];
    }
    return filled;
}

// Cuts at the first star and tries the rest of the pattern at each later position, the end
// included, so "a*" also matches "a".
bool MatchesWildcards(std::string_view text, std::string_view pattern)
{
    const size_t star = pattern.find('*');
    if (star == pattern.npos) return text == pattern;
    if (!text.starts_with(pattern.substr(0, star))) return false;
    for (size_t from = star; from <= text.size(); ++from)
        if (MatchesWildcards(text.substr(from), pattern.substr(star + 1))) return true;
    return false;
}
}  // namespace

TextPattern::TextPattern(Words words, const Language& language)
{
    const bool isKey = !words.empty() && words[0].starts_with('@');
    // The inner Plain must come before the values: a tag such as <color=#ff0000> holds a # that
    // would be taken for a place. The outer one cleans the values too.
    _pattern =
        Plain(isKey ? WithValues(Plain(TextOfKey(words[0].substr(1), language)), words.subspan(1)) : Joined(words));
}

bool TextPattern::Matches(std::string_view text) const { return MatchesWildcards(Plain(text), _pattern); }

std::string TextPattern::Plain(std::string_view text)
{
    std::u32string codes = FromUtf8(text), plain;
    std::ranges::transform(codes, codes.begin(), InLatinSigns);
    for (size_t at = 0; at < codes.size(); ++at)
    {
        const char32_t code = codes[at] == '\n' ? ' ' : codes[at];
        // Digits are already Latin here, so "1,250" becomes "1250" while "1, 2" keeps its comma.
        const bool isInNumber = at > 0 && IsLatinDigit(codes[at - 1]) && IsLatinDigit(codes[at + 1]);
        const bool isSeparator = isInNumber && (code == ',' || code == U'٬');
        const bool isUnseen = code == 0x200e || code == 0x200f || code == 0x2060;
        const bool isSpareSpace = code == ' ' && (plain.empty() || plain.back() == ' ');
        // The loop's own ++at steps past the closing bracket.
        if (size_t tag = LengthOfTag(std::u32string_view(codes).substr(at))) at += tag - 1;
        else if (!isSeparator && !isUnseen && !isSpareSpace) plain += code;
    }
    if (plain.ends_with(' ')) plain.pop_back();
    return ToUtf8(plain);
}
