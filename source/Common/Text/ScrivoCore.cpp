#include "Common/Text/ScrivoCore.h"
#include "Common/Text/CharacterKind.h"
#include "Engine/Base/Utf8.h"
#include <algorithm>
#include <optional>
#include <stdexcept>

namespace
{
constexpr char32_t Dropped = 0xFFFF;  // marks an alef that was merged into a lam-alef ligature
constexpr char32_t Joiner = 0x0640, NonJoiner = 0x200C, Lam = 0x0644;

bool Among(char32_t c, std::u32string_view list) { return list.find(c) != list.npos; }
bool Within(char32_t c, char32_t from, char32_t to) { return c >= from && c <= to; }
bool IsSpace(char32_t c) { return KindOf(c) == CharacterKind::Space; }

bool IsTashkeel(char32_t c) { return Within(c, 0x064B, 0x0653) || c == 0x0670; }

// Letters that never reach out to the next one, plain and isolated.
bool NeverJoinsNext(char32_t c)
{
    return Among(c, U"\u0627\u0622\u0623\u0625\u0624\u062F\u0630\u0631\u0632\u0698\u0648\u0621\u200C");
}
bool JoinsNext(char32_t c)
{
    return ScrivoCore::IsRTLCharacter(c) && !NeverJoinsNext(c) &&
           !Among(c, U"\uFE8D\uFE81\uFE83\uFE87\uFE85\uFEA9\uFEAB\uFEAD\uFEAF\uFB8A\uFEED\uFE80");
}

// The final form follows it, then the initial and the medial one.
char32_t IsolatedForm(char32_t c)
{
    // clang-format off
    static constexpr char16_t Block[] = {
        0xFE80, 0xFE81, 0xFE83, 0xFE85, 0xFE87, 0xFE89, 0xFE8D, 0xFE8F, 0xFE93, 0xFE95, 0xFE99, 0xFE9D, 0xFEA1,  // 0621
        0xFEA5, 0xFEA9, 0xFEAB, 0xFEAD, 0xFEAF, 0xFEB1, 0xFEB5, 0xFEB9, 0xFEBD, 0xFEC1, 0xFEC5, 0xFEC9, 0xFECD,  // 062E
        0, 0, 0, 0, 0, 0,                                                                                        // 063B
        0xFED1, 0xFED5, 0xFED9, 0xFEDD, 0xFEE1, 0xFEE5, 0xFEE9, 0xFEED, 0xFBFC, 0xFEF1};                         // 0641
    // clang-format on
    if (Within(c, 0x0621, 0x064A)) return Block[c - 0x0621] ? Block[c - 0x0621] : c;
    switch (c)
    {
    case 0x067E: return 0xFB56;
    case 0x0686: return 0xFB7A;
    case 0x0698: return 0xFB8A;
    case 0x06A9: return 0xFB8E;
    case 0x06AF: return 0xFB92;
    case 0x06CC: return 0xFBFC;
    default: return c;
    }
}

char32_t Mirrored(char32_t c)
{
    switch (c)
    {
    case U'(': return U')';
    case U')': return U'(';
    case U'[': return U']';
    case U']': return U'[';
    case U'{': return U'}';
    case U'}': return U'{';
    case U'«': return U'»';
    case U'»': return U'«';
    default: return c;
    }
}

// Emoji, and what joins several into one.
bool IsOfFigure(char32_t c) { return c > 0xFFFF || c == 0x200D || c == 0xFE0F || c == 0x20E3; }

// Of a Latin letter, where it was typed as a character of its own.
bool IsAccent(char32_t c) { return Within(c, 0x0300, 0x036F); }

// As a mark does after all has been turned, an accent stands before its letter, which keeps its place.
std::u32string WithAccentsFirst(std::u32string letters)
{
    for (size_t i = 1; i < letters.size(); ++i)
        if (IsAccent(letters[i])) std::swap(letters[i - 1], letters[i]);
    return letters;
}

// How many characters the tag that begins here has; 0 for a "<" that is just text. Only quotes may hold spaces.
size_t TagLength(std::u32string_view text, size_t start)
{
    if (text[start] != U'<') return 0;
    bool quoted = false;
    for (size_t i = start + 1; i < text.size(); ++i)
    {
        const char32_t c = text[i];
        if (c == U'>') return i + 1 - start;
        if (c == U'"') quoted = !quoted;
        const bool betweenValues = c == U' ' && text[i - 1] == U'"';
        if (c == U'<' || ScrivoCore::IsRTLCharacter(c) || (IsSpace(c) && !quoted && !betweenValues)) return 0;
    }
    return 0;
}

// Lam-alefs and marks belong to the word they stand in.
bool BelongsToRtl(char32_t c)
{
    return ScrivoCore::IsRTLCharacter(c) || c == Dropped || Within(c, 0xFEF5, 0xFEFC) || IsTashkeel(c);
}

bool IsNumber(char32_t c) { return KindOf(c) == CharacterKind::Digit || KindOf(c) == CharacterKind::Number; }

bool IsHebrew(char32_t c) { return Within(c, 0x05D0, 0x05EA); }

// The blocks from Hebrew to Arabic, and their presentation forms.
bool IsOfRtlScript(char32_t c)
{
    return Within(c, 0x0590, 0x08FF) || Within(c, 0xFB1D, 0xFDFF) || Within(c, 0xFE70, 0xFEFF);
}

// Latin or Chinese words, for example.
bool ReadsFromLeft(char32_t c)
{
    const CharacterKind kind = KindOf(c);
    return kind == CharacterKind::CasedLetter || (kind == CharacterKind::Letter && !IsOfRtlScript(c)) || IsAccent(c);
}

// Inside a text from right to left: words that read from the left, numbers and what holds them together.
bool KeepsOwnOrder(char32_t c) { return ReadsFromLeft(c) || IsNumber(c) || KindOf(c) == CharacterKind::Symbol; }

// For every bracket of a pair how it is drawn: mirrored unless the pair stands within a Latin phrase, as in "Ali (7)".
// 0 for all other characters.
std::u32string PairedBrackets(std::u32string_view text, const std::vector<bool>& inTag)
{
    struct Open
    {
        size_t At;
        bool IsInPhrase;
    };
    std::u32string drawn(text.size(), 0);
    std::vector<Open> open;
    bool isInPhrase = false;
    for (size_t i = 0; i < text.size(); ++i)
        if (inTag[i]) continue;
        else if (ReadsFromLeft(text[i])) isInPhrase = true;
        else if (BelongsToRtl(text[i]) || IsHebrew(text[i]) || text[i] == U'\n') isInPhrase = false;
        else if (Among(text[i], U"([{«")) open.push_back({i, isInPhrase});
        else if (!open.empty() && text[i] == Mirrored(text[open.back().At]))
        {
            const auto [from, startsInPhrase] = open.back();
            open.pop_back();
            isInPhrase = startsInPhrase && std::ranges::none_of(text.substr(from, i - from), BelongsToRtl);
            drawn[from] = text[isInPhrase ? from : i];
            drawn[i] = text[isInPhrase ? i : from];
        }
    return drawn;
}

// For every character, whether it belongs to a tag.
std::vector<bool> TagsOf(std::u32string_view text)
{
    std::vector<bool> inTag(text.size());
    for (size_t i = text.find(U'<'); i < text.size(); i = text.find(U'<', i + 1))
        std::fill_n(inTag.begin() + static_cast<ptrdiff_t>(i), TagLength(text, i), true);
    return inTag;
}

// For every space and sign, whether it stands within a Latin phrase, as all of them do in "Tom & Jerry (2)".
std::vector<bool> WithinPhrases(std::u32string_view text, std::u32string_view brackets, const std::vector<bool>& inTag)
{
    std::vector<bool> within(text.size());
    std::optional<size_t> gap;  // where what follows the last word or number of a phrase begins
    for (size_t i = 0; i < text.size(); ++i)
    {
        const bool isWord = ReadsFromLeft(text[i]), isMirrored = brackets[i] && brackets[i] != text[i];
        if (inTag[i]) continue;
        if (isWord || IsNumber(text[i]))
        {
            if (gap) std::fill(within.begin() + ptrdiff_t(*gap), within.begin() + ptrdiff_t(i), true);
            if (gap || isWord) gap = i + 1;
        }
        else if (IsOfRtlScript(text[i]) || isMirrored || text[i] == U'\n') gap.reset();
    }
    return within;
}
}  // namespace

std::string ScrivoCore::Fix(std::string_view input, NumberMode numberMode)
{
    return ToUtf8(ScrivoCore(numberMode).FixRTL(FromUtf8(input)));
}

bool ScrivoCore::IsRTLCharacter(char32_t ch)
{
    return Within(ch, 0x0621, 0x063A) || Within(ch, 0x0640, 0x0648) || Within(ch, 0xFE80, 0xFEF5) ||
           Within(ch, 0xFB56, 0xFB59) || Within(ch, 0xFB7A, 0xFB7D) || Within(ch, 0xFB8A, 0xFB95) ||
           Within(ch, 0xFBFC, 0xFBFF) || Among(ch, U"\u064A\u067E\u0686\u0698\u06A9\u06AF\u06CC\u200C\uFEF7\uFEF9");
}

bool ScrivoCore::IsRTLInput(std::string_view input)
{
    const std::u32string text = FromUtf8(input);
    if (std::ranges::any_of(text, [](char32_t c) { return Within(c, 0x064B, 0x0653); })) return true;
    for (size_t i = 0; i < text.size(); ++i)
    {
        if (const size_t tag = TagLength(text, i)) i += tag - 1;
        else if (text[i] != NonJoiner && (IsRTLCharacter(text[i]) || IsHebrew(text[i]))) return true;
    }
    return false;
}

std::u32string ScrivoCore::FixRTL(std::u32string input)
{
    if (input.empty()) return input;
    std::u32string letters = FixGlyphs(RemoveTashkeel(PrepareInput(input)));
    letters = FixLigature(WithAccentsFirst(RestoreTashkeel(letters)));
    return FixTextTags ? FixTags(std::move(letters)) : letters;
}

std::u32string ScrivoCore::RemoveTashkeel(std::u32string_view str)
{
    _tashkeelLocation.clear();
    std::u32string letters;
    for (char32_t c : str)
    {
        if (IsTashkeel(c)) _tashkeelLocation.push_back({c, letters.size()});
        else if (!Within(c, 0xFC60, 0xFC62)) letters += c;
    }
    return letters;
}

std::u32string ScrivoCore::RestoreTashkeel(std::u32string_view letters) const
{
    std::u32string out;
    auto mark = _tashkeelLocation.begin();
    for (size_t i = 0; i <= letters.size(); ++i)
    {
        for (; mark != _tashkeelLocation.end() && mark->After == i; ++mark) out += mark->Unit;
        if (i < letters.size()) out += letters[i];
    }
    return out;
}

// Many keyboards type an Arabic yeh, with or without its dots, and a heh that carries its hamza.
std::u32string ScrivoCore::PrepareInput(std::u32string_view input)
{
    std::u32string letters;
    for (char32_t c : input)
        if (c == 0x064A || c == 0x0649) letters += U'\u06CC';
        else if (c == 0x06C0) letters += U"\u0647\u0654";
        else letters += c;
    return letters;
}

std::u32string ScrivoCore::FixGlyphs(std::u32string letters) const
{
    std::u32string lettersFinal = letters;
    const std::vector<bool> inTag = TagsOf(letters);
    bool lastCharIsEng = true;
    for (size_t i = 0; i < letters.size(); ++i)
    {
        const bool isLamAlef = HandleSpecialLam(letters, lettersFinal, i);
        if (letters[i] == Joiner || letters[i] == NonJoiner) continue;
        if (IsRTLCharacter(letters[i]))
        {
            const int form = IsMiddleLetter(letters, i)      ? 3
                             : IsFinishingLetter(letters, i) ? 1
                             : IsLeadingLetter(letters, i)   ? 2
                                                             : 0;
            letters[i] = IsolatedForm(letters[i]);
            if (form) lettersFinal[i] = letters[i] + form;
        }
        if (isLamAlef)
        {
            ++i;
            continue;
        }

        const CharacterKind kind = KindOf(letters[i]);
        if (kind == CharacterKind::Letter || kind == CharacterKind::CasedLetter)
            lastCharIsEng = !IsRTLCharacter(letters[i]);
        if (!inTag[i]) lettersFinal[i] = FixNumbers(lettersFinal[i], lastCharIsEng);
    }
    return lettersFinal;
}

char32_t ScrivoCore::FixNumbers(char32_t num, bool lastCharIsEng) const
{
    const bool stays = _numberMode == NumberMode::English || (_numberMode == NumberMode::Context && lastCharIsEng);
    return !stays && Within(num, U'0', U'9') ? num - U'0' + 0x06F0 : num;
}

// A lam takes the alef after it in: both become one letter, whose forms follow from the code set here.
bool ScrivoCore::HandleSpecialLam(std::u32string& letters, std::u32string& lettersFinal, size_t i)
{
    if (i + 1 >= letters.size() || letters[i] != Lam) return false;
    switch (letters[i + 1])
    {
    case 0x0622: letters[i] = 0xFEF3; break;
    case 0x0623: letters[i] = 0xFEF5; break;
    case 0x0625: letters[i] = 0xFEF7; break;
    case 0x0627: letters[i] = 0xFEF9; break;
    default: return false;
    }
    lettersFinal[i + 1] = Dropped;
    return true;
}

bool ScrivoCore::IsMiddleLetter(std::u32string_view letters, size_t index)
{
    return index > 0 && index + 1 < letters.size() && !NeverJoinsNext(letters[index]) &&
           JoinsNext(letters[index - 1]) && IsRTLCharacter(letters[index + 1]) &&
           !Among(letters[index + 1], U"\u200C\u0621\uFE80");
}

bool ScrivoCore::IsFinishingLetter(std::u32string_view letters, size_t index)
{
    return index > 0 && !Among(letters[index], U" \u200C\u0621") && JoinsNext(letters[index - 1]);
}

bool ScrivoCore::IsLeadingLetter(std::u32string_view letters, size_t index)
{
    return index + 1 < letters.size() && (index == 0 || !JoinsNext(letters[index - 1])) &&
           !NeverJoinsNext(letters[index]) && letters[index] != U' ' && IsRTLCharacter(letters[index + 1]) &&
           !Among(letters[index + 1], U"\u0621\u200C");
}

// A sign among others such as "!)." is mirrored when it stands beside a word from right to left. Answers whether it
// goes with that word, and not with a run that keeps its own order.
bool ScrivoCore::FixSign(std::u32string& letters, const std::vector<bool>& inTag, size_t i)
{
    auto isSign = [&](size_t at) {
        const CharacterKind kind = KindOf(letters[at]);
        return !inTag[at] && (kind == CharacterKind::Punctuation || kind == CharacterKind::Symbol);
    };
    size_t before = i, after = i + 1;
    while (before > 0 && isSign(before - 1)) --before;
    while (after < letters.size() && isSign(after)) ++after;

    const bool isBesideRtl =
        (before > 0 && BelongsToRtl(letters[before - 1])) || (after < letters.size() && BelongsToRtl(letters[after]));
    if (isBesideRtl) letters[i] = Mirrored(letters[i]);
    if (isBesideRtl || (after < letters.size() && !IsSpace(letters[after]))) return isBesideRtl;

    // They may end a sentence. "!" and "?" stay with a Latin word, but not with a number or an emoji.
    const bool isAfterWord = before > 0 && KindOf(letters[before - 1]) == CharacterKind::CasedLetter;
    const std::u32string_view ends = isAfterWord ? U".:\u060C\u061B\u061F" : U".:\u060C\u061B\u061F,;!?";
    return std::u32string_view(letters).substr(i, after - i).find_first_not_of(ends) == ends.npos;
}

// Puts the text in the order in which it is seen from left to right. Latin words, numbers and what stands between them
// are held back until their run is complete, so that they keep their own order.
std::u32string ScrivoCore::FixLigature(std::u32string letters) const
{
    const size_t count = letters.size();
    const std::vector<bool> inTag = FixTextTags ? TagsOf(letters) : std::vector<bool>(count);
    std::u32string out, held;
    const std::u32string brackets = PairedBrackets(letters, inTag);
    const std::vector<bool> withinPhrase = WithinPhrases(letters, brackets, inTag);
    constexpr size_t LongWord = 12;  // from here on even one may need a second line
    bool isPhrase = false;
    auto flush = [&] {
        const std::u32string edge(isPhrase && PhraseEdge ? 1 : 0, PhraseEdge);
        out += edge + std::u32string(held.rbegin(), held.rend()) + edge;
        held.clear();
        isPhrase = false;
    };
    for (size_t i = count; i-- > 0;)
    {
        const char32_t c = letters[i];
        const CharacterKind kind = KindOf(c);
        const bool joinsRuns = withinPhrase[i] || (c == U' ' && i > 0 && i + 1 < count &&
                                                      KeepsOwnOrder(letters[i - 1]) && KeepsOwnOrder(letters[i + 1]));
        if (inTag[i])
        {
            if (c == U'>') flush();
            held += c;
            if (c == U'<') flush();
        }
        else if (!joinsRuns && (kind == CharacterKind::Punctuation || kind == CharacterKind::Symbol))
        {
            const bool flows = brackets[i] ? brackets[i] != c : FixSign(letters, inTag, i);
            if (flows) flush();
            (flows ? out : held) += brackets[i] ? brackets[i] : letters[i];
        }
        else if (KeepsOwnOrder(c) || joinsRuns || IsOfFigure(c))
        {
            held += c;
            isPhrase |= joinsRuns || held.size() > LongWord;
        }
        else
        {
            flush();
            if (c != Dropped && c != NonJoiner) out += c;
        }
    }
    flush();
    return out;
}

std::u32string ScrivoCore::FixTags(std::u32string input) const
{
    if (!FixTextTags)
        throw std::logic_error("FixTextTags is false but you have called FixTags method. "
                               "This method will not work properly when FixTextTags is false");
    for (size_t i = input.find(U'<'); i < input.size(); i = input.find(U'<', i + 1))
    {
        const size_t length = TagLength(input, i);
        const size_t name = i + (length > 2 && input[i + 1] == U'/' ? 2 : 1);
        if (length < 3 || !Within(input[name], U'a', U'z')) continue;
        std::reverse(input.begin() + static_cast<ptrdiff_t>(i), input.begin() + static_cast<ptrdiff_t>(i + length));
        i += length - 1;
    }
    return input;
}
