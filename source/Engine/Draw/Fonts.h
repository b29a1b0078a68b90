#pragma once
#include "Engine/Draw/Font.h"
#include "Engine/Draw/Pictures/Pictures.h"

// Finds fonts by their weight: a service of the project's scope.
class Fonts : public Object
{
public:
    // Each file is written with a * for the weight. The later ones are for letters that the first lacks.
    Fonts(Pictures& pictures, std::vector<std::string> files);

    FontRef Get(const std::string& weight);  // throws when there is none
    const Font& Usual();
    PictureRef Figure(const std::u32string& characters);  // what fonts lack may be a picture; none when it is not
    PictureRef Figure(const std::string& atlas, const std::string& name);
    void Missing(char32_t character);  // logged once

private:
    Pictures& _pictures;
    std::vector<std::string> _files;
    std::unordered_map<std::string, FontRef> _known;
    std::unordered_map<std::u32string, PictureRef> _figures;
    std::vector<char32_t> _missing;
};
