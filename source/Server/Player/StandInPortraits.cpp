#include "Server/Player/StandInPortraits.h"
#include "Engine/Data/PngFile.h"
#include <algorithm>

namespace Server::StandInPortraits
{
constexpr int Cells = 7, CellPixels = 24, Side = Cells * CellPixels;
constexpr std::string_view Folder = "/portraits/";

// Each bit inks one cell and its mirror image. The outermost cells stay blank.
static bool IsInked(uint64_t pattern, int column, int row)
{
    column = std::min(column, Cells - 1 - column);
    return column > 0 && row > 0 && row < Cells - 1 && (pattern >> (row * Cells + column) & 1);
}

static std::string Draw(uint64_t pattern)
{
    constexpr char NoFilter = 0;
    std::string pixels;
    for (int y = 0; y < Side; ++y)
    {
        pixels += NoFilter;
        for (int x = 0; x < Side; ++x) pixels += char(IsInked(pattern, x / CellPixels, y / CellPixels));
    }
    constexpr const char* Inks[] = {"\xd6\x2c\x8a", "\x2a\x8f\xe6", "\x2f\xa8\x4f", "\xf0\x7d\x1a", "\x84\x4c\xd8"};
    const std::string palette = std::string("\xff\xf4\xdc") + Inks[pattern % std::size(Inks)];
    return PngFile(Side, Side, PngPixels::OfPalette, std::as_bytes(std::span(pixels)), palette);
}

std::string AddressOf(const Call& call, std::string_view provider)
{
    return Format("http://{0}{1}{2}-{3}", call.Host, Folder, provider, Ids::Player(call.Player));
}

std::string AddressFor(const Call& call, std::string_view stored)
{
    const size_t path = stored.find(Folder);
    return path == stored.npos ? "" : Format("http://{0}{1}", call.Host, stored.substr(path));
}

std::string Get(Call& call, const WebAddress& address)
{
    if (!call.Settings.AcceptsStandInTokens) throw Refusal::NotFound("this server has no stand-in accounts");
    return Draw(Scramble(0, address.Segments[1]));
}
}  // namespace Server::StandInPortraits
