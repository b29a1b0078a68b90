#pragma once
#include <string>
#include <string_view>
#include <vector>

// Which digits a shaped text shows: those of the letters around them, always 0 to 9, or always the Persian ones.
enum class NumberMode { Context = 0, English = 1, Persian = 2 };

// Turns Persian text, also mixed with Latin words, numbers and tags, into the glyphs to draw, from left to right.
class ScrivoCore
{
public:
    static std::string Fix(std::string_view input, NumberMode numberMode = NumberMode::English);
    static bool IsRTLCharacter(char32_t ch);
    static bool IsRTLInput(std::string_view input);

    explicit ScrivoCore(NumberMode numberMode) : _numberMode(numberMode) {}
    bool FixTextTags = true;  // tags stay whole and come out mirrored, so that reversing the text mends them
    char32_t PhraseEdge = 0;  // stands before and after Latin words that may need a second line; 0: nothing does
    std::u32string FixRTL(std::u32string input);
    std::u32string FixTags(std::u32string input) const;

private:
    struct Mark
    {
        char32_t Unit;
        size_t After;  // how many letters stand before it
    };

    std::u32string RemoveTashkeel(std::u32string_view str);
    std::u32string RestoreTashkeel(std::u32string_view letters) const;
    static std::u32string PrepareInput(std::u32string_view input);
    std::u32string FixGlyphs(std::u32string letters) const;
    char32_t FixNumbers(char32_t num, bool lastCharIsEng) const;
    static bool HandleSpecialLam(std::u32string& letters, std::u32string& lettersFinal, size_t i);
    static bool IsLeadingLetter(std::u32string_view letters, size_t index);
    static bool IsFinishingLetter(std::u32string_view letters, size_t index);
    static bool IsMiddleLetter(std::u32string_view letters, size_t index);
    static bool FixSign(std::u32string& letters, const std::vector<bool>& inTag, size_t i);
    std::u32string FixLigature(std::u32string letters) const;

    NumberMode _numberMode;
    std::vector<Mark> _tashkeelLocation;
};
