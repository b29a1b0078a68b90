#pragma once
#include "Engine/Draw/Font.h"
#include "Engine/Draw/Pictures/Pictures.h"

// Finds fonts by their weight: a service of the project's scope.
class Fonts : public Object
{
public:
    // The later files are for letters that the first lacks. What those for "Display" lack has the weight "Black".
    Fonts(Pictures& pictures, std::vector<FontFile> text, std::vector<FontFile> display = {});

    FontRef Get(const std::string& address);  // throws when there is none
    const Font& Usual();
    PictureRef Figure(const std::u32string& characters);  // what fonts lack may be a picture; none when it is not
    PictureRef Figure(const std::string& atlas, const std::string& name);
    void Missing(char32_t character);  // logged once

private:
    Pictures& _pictures;
    std::vector<FontFile> _text, _display;
    std::unordered_map<std::string, FontRef> _known;
    std::unordered_map<std::u32string, PictureRef> _figures;
    std::vector<char32_t> _missing;
};
