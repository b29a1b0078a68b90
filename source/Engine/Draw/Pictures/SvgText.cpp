#include "Engine/Draw/Pictures/SvgText.h"
#include <fstream>
#include <map>
#include <sstream>
#include <stdexcept>

namespace
{
std::string TextOf(const std::filesystem::path& file)
{
    std::ifstream in(file, std::ios::binary);
    std::ostringstream text;
    if (!(text << in.rdbuf())) throw std::runtime_error("cannot read " + file.string());
    return std::move(text).str();
}

void ReplaceEach(std::string& text, std::string_view from, std::string_view to)
{
    for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) text.replace(at, from.size(), to);
}

// All colours at once, so that none is changed twice.
void Recolour(std::string& drawing, const std::string& colours)
{
    std::istringstream pairs(colours);
    std::map<std::string, std::string> into;
    for (std::string from, to; pairs >> from >> to;) into[from] = to;
    for (size_t at = 0; (at = drawing.find('#', at)) != drawing.npos; ++at)
        if (const auto colour = into.find(drawing.substr(at, 7)); colour != into.end())
            drawing.replace(at, 7, colour->second);
}

std::string Read(const std::filesystem::path& file, int depth);

// As a group that can stand inside another drawing.
std::string AsGroup(std::string_view image, const std::filesystem::path& holder, int depth)
{
    const std::string held = SvgAttribute(image, "href");
    if (held.empty() || SvgNumbers(image, "width")[0] <= 0)
        throw std::runtime_error(holder.string() + ": an <image> needs href=\"...\" and width=\"...\"");
    const std::filesystem::path file = holder.parent_path() / held;
    std::string drawing = Read(file, depth + 1);
    const size_t begin = drawing.find("<svg"), end = drawing.find('>', begin) + 1;
    const auto box = SvgNumbers(std::string_view(drawing).substr(begin, end - begin), "viewBox");
    if (box[2] <= 0) throw std::runtime_error(file.string() + ": a drawing in another one needs viewBox=\"...\"");
    drawing = drawing.substr(end, drawing.rfind("</svg>") - end);

    const std::string name = file.stem().string() + '-';  // gradients of one name would mix
    ReplaceEach(drawing, " id=\"", " id=\"" + name);
    ReplaceEach(drawing, "url(#", "url(#" + name);
    Recolour(drawing, SvgAttribute(image, "data-colours"));

    const auto number = [image](const char* attribute) { return SvgNumbers(image, attribute)[0]; };
    const float scale = number("width") / box[2];
    std::ostringstream group;
    group.imbue(std::locale::classic());
    group << "<g transform=\"translate(" << number("x") - box[0] * scale << ' ' << number("y") - box[1] * scale
          << ") scale(" << scale << ")\">" << drawing << "</g>";
    return std::move(group).str();
}

std::string Read(const std::filesystem::path& file, int depth)
{
    constexpr int Deepest = 10;
    if (depth > Deepest) throw std::runtime_error(file.string() + " holds itself");
    std::string text = TextOf(file);
    for (size_t at = 0; (at = text.find("<image ", at)) != text.npos;)
    {
        const size_t length = text.find('>', at) + 1 - at;
        const std::string group = AsGroup(std::string_view(text).substr(at, length), file, depth);
        text.replace(at, length, group);
        at += group.size();
    }
    return text;
}
}  // namespace

std::string SvgAttribute(std::string_view tag, std::string name)
{
    name += "=\"";
    size_t at = tag.find(" " + name);
    if (at == tag.npos) at = tag.find("\n" + name);
    if (at == tag.npos) return {};
    at += name.size() + 1;
    return std::string(tag.substr(at, tag.find('"', at) - at));
}

std::array<float, 4> SvgNumbers(std::string_view tag, const char* attribute)
{
    std::array<float, 4> numbers{};
    std::istringstream in(SvgAttribute(tag, attribute));
    in.imbue(std::locale::classic());
    for (float& number : numbers) in >> number;
    return numbers;
}

std::string ReadSvg(const std::filesystem::path& file) { return Read(file, 0); }
