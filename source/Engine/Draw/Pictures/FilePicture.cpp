/*
 * Supplies the size, shadow and pixels of a picture that lies in a file. The constructor reads
 * just the SVG's opening tag or the bitmap's head, which give Size without drawing anything. The
 * pixels come from the function that Drawing returns: it reads the file anew, brings it to the
 * wanted size and adds the contour.
 */
#include "Engine/Draw/Pictures/FilePicture.h"
#include "Engine/Draw/Pictures/SvgText.h"
#include <algorithm>
#include <array>
#include <fstream>
#include <sstream>

namespace
{
using FileBytes = std::vector<std::byte>;
FileBytes ReadAll(const std::filesystem::path& file)
{
    std::ifstream in(file, std::ios::binary);
    FileBytes bytes(std::filesystem::file_size(file));
    if (!in.read(reinterpret_cast<char*>(bytes.data()), std::streamsize(bytes.size())))
        throw std::runtime_error("cannot read " + file.string());
    return bytes;
}

std::optional<Bitmap> DrawSvg(const std::filesystem::path& file, int width, int height)
{
    const std::string drawing = ReadSvg(file);
    return Bitmap::DecodeSvg(std::as_bytes(std::span(drawing)), width, height);
}
}  // namespace

FilePicture::FilePicture(std::shared_ptr<Atlas> atlas, std::filesystem::path file, bool castsShadow, bool hasContour)
    : PackedPicture(std::move(atlas)), _file(std::move(file)), _isSvg(_file.extension() == ".svg"),
      _hasContour(hasContour)
{
    if (_isSvg) ReadTag();
    else Size = BitmapSize();
    // A shadow from the SVG's tag goes first. Otherwise a longer side of 200 gives a blur of 7 and
    // an offset of 7 downwards.
    if (castsShadow && _shadow.Blur == 0)
    {
        float size = std::max(Size.X, Size.Y);
        _shadow = {{0, -0.035f * size}, 0.035f * size, Colour{0.05f, 0.08f, 0.2f, 0.45f}};
    }
}

void FilePicture::ReadTag()
{
    std::ifstream in(_file);  // only its beginning: a drawing may be large
    std::string text;
    while (std::getline(in, text, '>') && text.find("<svg") == text.npos) {}
    // Empty when there is no svg tag. It points into text, which must outlive it.
    const std::string_view tag = std::string_view(text).substr(std::min(text.find("<svg"), text.size()));
    const auto numbers = [tag](const char* attribute) { return SvgNumbers(tag, attribute); };
    auto box = numbers("viewBox");
    Size = {numbers("width")[0], numbers("height")[0]};
    if (box[2] > 0 && box[3] > 0) Size = {box[2], box[3]};
    if (Size.X <= 0 || Size.Y <= 0) throw std::runtime_error(_file.string() + ": no width and height");
    // 1024 pixels for a longer side of 512 units make 2 texels for a unit.
    if (float pixels = numbers("data-pixels")[0]; pixels > 0) _largest = pixels / std::max(Size.X, Size.Y);
    auto slices = numbers("data-borders");
    Slices = {slices[0], slices[1], slices[2], slices[3]};

    std::istringstream shadow(SvgAttribute(tag, "data-shadow"));
    std::string tone;
    if (shadow >> _shadow.Offset.X >> _shadow.Offset.Y >> _shadow.Blur >> tone)
        _shadow.Tone = Colour::Parse(tone).value_or(Black);
}

// Read from the file's header without decoding: most pictures that a template names are not shown at once.
Vector2 FilePicture::BitmapSize() const
{
    std::array<std::byte, 32> head{};
    std::ifstream(_file, std::ios::binary).read(reinterpret_cast<char*>(head.data()), head.size());
    const std::optional<PixelArea> size = Bitmap::SizeOf(head);
    if (!size) throw std::runtime_error(_file.string() + " is no picture");
    return {float(size->Width), float(size->Height)};
}

float FilePicture::Largest() const
{
    // A bitmap is not packed above its own size. An SVG without data-pixels may nearly fill a
    // page: 1984 / 496 = 4 for a side of 496.
    return !_isSvg ? 1 : _largest > 0 ? _largest : float(Atlas::PageSize - 64) / std::max(Size.X, Size.Y);
}

PackedPicture::Source FilePicture::Drawing() const
{
    // Holds copies and not the picture itself, so that it can outlive it.
    return [file = _file, isSvg = _isSvg, hasContour = _hasContour](int width, int height) {
        auto drawn = isSvg ? DrawSvg(file, width, height) : Bitmap::Decode(ReadAll(file));
        if (!drawn) throw std::runtime_error(file.string() + " cannot be drawn");
        const float side = float(std::max(width, height));
        // The two meet at a side of 100, with 2.6; at 500 it is 5, not 13. As these are final
        // pixels, scaling has to come before the contour.
        const float contour = std::min(0.026f * side, 2 + 0.006f * side);  // in pixels: thinner on a large figure
        if (drawn->Width != width || drawn->Height != height) drawn = drawn->Scaled(width, height);
        return hasContour ? drawn->Contoured(contour) : std::move(*drawn);
    };
}
