#include "Engine/Draw/Fonts.h"
#include "Engine/Base/Log.h"

Fonts::Fonts(Pictures& pictures, std::vector<FontFile> text, std::vector<FontFile> display)
    : _pictures(pictures), _text(std::move(text)), _display(std::move(display))
{}

FontRef Fonts::Get(const std::string& address)
{
    FontRef& font = _known[address];
    if (font) return font;
    const bool isDisplay = address == "Display";
    std::vector<FontFile> files = isDisplay ? _display : std::vector<FontFile>();
    for (FontFile file : _text)
    {
        if (const size_t star = file.Name.find('*'); star != file.Name.npos)
            file.Name.replace(star, 1, isDisplay ? "Black" : address);
        files.push_back(std::move(file));
    }
    return font = FontRef(new Font(address, std::move(files), _pictures.Shared()));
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
