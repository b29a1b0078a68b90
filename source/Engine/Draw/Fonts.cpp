#include "Engine/Draw/Fonts.h"
#include "Engine/Base/Log.h"

Fonts::Fonts(Pictures& pictures, std::string family) : _pictures(pictures), _family(std::move(family)) {}

FontRef Fonts::Get(const std::string& weight)
{
    FontRef& font = _known[weight];
    if (!font) font = FontRef(new Font(weight, _family + weight + ".ttf", _pictures.Shared()));
    return font;
}

const Font& Fonts::Usual() { return *Get("Bold"); }

PictureRef Fonts::Figure(const std::u32string& characters)
{
    constexpr char32_t FirstFigure = 0x2190;
    auto [found, isNew] = _figures.try_emplace(characters);
    if (!isNew || characters.front() < FirstFigure) return found->second;
    std::string name;
    for (char32_t character : characters)
    {
        char code[16];
        std::snprintf(code, sizeof code, name.empty() ? "%x" : "-%x", unsigned(character));
        name += code;
    }
    found->second = _pictures.Find(name);
    if (!found->second) found->second = _pictures.Find(name + "-fe0f");
    return found->second;
}

PictureRef Fonts::Figure(const std::string& atlas, const std::string& name)
{
    PictureRef figure = _pictures.Find(atlas + "/" + name);
    return figure ? figure : _pictures.Find(name);
}

void Fonts::Missing(char32_t character)
{
    if (std::find(_missing.begin(), _missing.end(), character) != _missing.end()) return;
    _missing.push_back(character);
    char code[16];
    std::snprintf(code, sizeof code, "U+%04X", unsigned(character));
    Log::Info(std::string("no font has the character ") + code);
}
