#pragma once
#include "App/Tour/TourFile.h"

class Language;

// What a tour expects of a text, the same in both languages: digits may be Persian, thousands may be set apart, and *
// stands for anything. "@Key 3" is the text of that key, with the following words in its places.
class TextPattern
{
public:
    explicit TextPattern(std::string_view literal) : _pattern(Plain(literal)) {}
    TextPattern(Words words, const Language& language);  // throws for a key that the language lacks

    bool Matches(std::string_view text) const;
    const std::string& ToString() const { return _pattern; }

    // Without markup, line breaks and outer spaces; numbers in bare Latin digits.
    static std::string Plain(std::string_view text);

private:
    std::string _pattern;
};
