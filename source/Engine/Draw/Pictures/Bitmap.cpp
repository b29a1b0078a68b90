/*
 * Turns picture files into pixels whose colours are multiplied by their opacity, then scales,
 * tints, blurs, combines and saves them. Decode reads the size from the file's head with SizeOf,
 * lets SDL_image decode what is small enough, and passes the surface to Taken, which multiplies
 * the colours. The drawing steps count on that form, and SavePng divides it out again.
 * AllocateZeroed and FreeZeroed choose between heap and mapping by the block's size alone, so both
 * must be given the same size.
 */
#include "Engine/Draw/Pictures/Bitmap.h"
#include "Engine/Data/PngFile.h"
#include <SDL_image.h>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <memory>
#include <stdexcept>
#include <sys/mman.h>

namespace
{
constexpr int LongestSide = 4096;

struct Channels
{
    // Each part has 32 bits, so that products such as 255 * 255 + 127 fit. Packed does not mask: a
    // part above 255 would spill into the next one.
    uint32_t R, G, B, A;
    static Channels Of(uint32_t pixel) { return {pixel & 255, pixel >> 8 & 255, pixel >> 16 & 255, pixel >> 24}; }
    uint32_t Packed() const { return R | G << 8 | B << 16 | A << 24; }
};

std::optional<Bitmap> Taken(SDL_Surface* loaded)
{
    // Owns the loaded surface from here on and frees it; a loader's null passes through as none.
    if (!loaded) return std::nullopt;
    std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> surface(
        SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    SDL_FreeSurface(loaded);
    if (!surface || surface->w <= 0 || surface->h <= 0 || surface->w > LongestSide || surface->h > LongestSide)
        return std::nullopt;

    Bitmap image(surface->w, surface->h);
    for (int y = 0; y < image.Height; ++y)
    {
        auto* from = reinterpret_cast<const uint32_t*>(
            static_cast<const std::byte*>(surface->pixels) + size_t(y) * size_t(surface->pitch));
        uint32_t* to = image.Row(y);
        for (int x = 0; x < image.Width; ++x)
        {
            auto [r, g, b, a] = Channels::Of(from[x]);
            // Rounded: 200 at opacity 128 becomes (25600 + 127) / 255 = 100. At opacity 0 the
            // colours become 0, so clear pixels bring no hidden colour into later averages.
            auto by = [a](uint32_t part) { return (part * a + 127) / 255; };
            to[x] = a == 255 ? from[x] : Channels{by(r), by(g), by(b), a}.Packed();
        }
    }
    return image;
}

SDL_RWops* Reader(std::span<const std::byte> bytes)
{
    // SDL reads the bytes where they lie, so they must outlive the reader. For an empty span it is
    // null, which the callers check.
    return SDL_RWFromConstMem(bytes.data(), int(std::min<size_t>(bytes.size(), INT32_MAX)));
}

// Numbers in a picture's head; beyond its end they are 0.
struct PictureHead
{
    std::span<const std::byte> Bytes;

    int Byte(size_t at) const { return at < Bytes.size() ? int(Bytes[at]) : 0; }
    int Big(size_t at) const { return Byte(at) << 8 | Byte(at + 1); }
    int Little(size_t at) const { return Byte(at + 1) << 8 | Byte(at); }
    bool Says(size_t at, std::string_view word) const
    {
        return at + word.size() <= Bytes.size() && std::memcmp(&Bytes[at], word.data(), word.size()) == 0;
    }
};

// The size of a JPEG stands in its first segment that begins a frame.
std::optional<PixelArea> SizeOfJpeg(PictureHead head)
{
    // A segment is 0xff, its kind and a length that counts its own two bytes but not the two
    // before: after one at 2 with length 16 comes one at 20. Beyond the end Byte gives 0, which
    // ends the loop.
    for (size_t at = 2; head.Byte(at) == 0xff; at += 2 + size_t(head.Big(at + 2)))
    {
        while (head.Byte(at + 1) == 0xff) ++at;  // filled up
        const int kind = head.Byte(at + 1);
        const bool beginsFrame = kind >= 0xc0 && kind <= 0xcf && kind != 0xc4 && kind != 0xc8 && kind != 0xcc;
        if (beginsFrame) return PixelArea{0, 0, head.Big(at + 7), head.Big(at + 5)};
    }
    return std::nullopt;
}

// Which pixels make one pixel of a scaled row, and how much of each.
struct Share
{
    int From;
    std::vector<float> Parts;
};

std::vector<Share> SharesOf(int from, int to)
{
    std::vector<Share> shares;
    shares.resize(size_t(to));
    float step = float(from) / float(to);
    for (int i = 0; i < to; ++i)
    {
        Share& share = shares[size_t(i)];
        // From 4 pixels to 2, the first has centre 1 and reach 2: pixels 0, 1 and 2 weigh 0.75,
        // 0.75 and 0.25.
        float centre = (float(i) + 0.5f) * step, reach = std::max(step, 1.0f);  // a tent: as smooth as it is sharp
        int first = std::max(0, int(std::ceil(centre - reach - 0.5f)));
        int last = std::min(from - 1, int(std::floor(centre + reach - 0.5f)));
        share.From = first;
        float sum = 0;
        for (int at = first; at <= last; ++at)
        {
            float part = std::max(0.0f, 1 - std::abs(float(at) + 0.5f - centre) / reach);
            share.Parts.push_back(part);
            sum += part;
        }
        // At the border a part of the tent is cut off; dividing by the sum, 1.75 in that example,
        // keeps the brightness.
        for (float& part : share.Parts) part /= sum;
    }
    return shares;
}

using Pixel = float __attribute__((ext_vector_type(4)));
Pixel Loose(uint32_t p) { return {float(p & 255), float(p >> 8 & 255), float(p >> 16 & 255), float(p >> 24)}; }
uint32_t Tight(Pixel p)
{
    auto whole = [](float part) { return uint32_t(std::clamp(part + 0.5f, 0.0f, 255.0f)); };
    return Channels{whole(p.x), whole(p.y), whole(p.z), whole(p.w)}.Packed();
}

// A running average over a row or column of pixels.
void Average(const uint32_t* from, uint32_t* to, int count, size_t step, int reach)
{
    // Keeps the sum of a moving window, so the cost hardly grows with the reach. Pixels beyond the
    // ends count as clear. The two buffers must not overlap: a pixel is read again when it leaves
    // the window, after its place in the result was written.
    uint32_t r = 0, g = 0, b = 0, a = 0, size = uint32_t(2 * reach + 1);
    auto add = [&](int at, uint32_t sign) {
        if (at < 0 || at >= count) return;
        auto [pr, pg, pb, pa] = Channels::Of(from[size_t(at) * step]);
        r += pr * sign, g += pg * sign, b += pb * sign, a += pa * sign;
    };
    for (int i = -reach; i < reach; ++i) add(i, 1);
    auto part = [size](uint32_t sum) { return (sum + size / 2) / size; };
    for (int i = 0; i < count; ++i)
    {
        add(i + reach, 1);
        to[size_t(i) * step] = Channels{part(r), part(g), part(b), part(a)}.Packed();
        // Times ~0u is minus one in 32-bit unsigned arithmetic, so the sum drops exactly what was
        // added.
        add(i - reach, ~0u);
    }
}
}  // namespace

// The heap would clear a large block that it gives out again: ten times a frame's cost.
constexpr size_t LargeBlock = 1 << 20;
void* AllocateZeroed(size_t bytes)
{
    // 1 MiB is a bitmap of 512 by 512. Fresh anonymous mappings are zero, and their pages take
    // memory only once they are touched.
    if (bytes < LargeBlock) return std::calloc(bytes, 1);
    void* memory = mmap(nullptr, bytes, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
    return memory == MAP_FAILED ? nullptr : memory;
}

void ProvideZeroed([[maybe_unused]] void* memory, [[maybe_unused]] size_t bytes)
{
#if defined(MADV_HUGEPAGE) && defined(MADV_POPULATE_WRITE)
    if (bytes < LargeBlock) return;         // it lies in the heap, whose small blocks would get huge pages ever after
    madvise(memory, bytes, MADV_HUGEPAGE);  // these may take long to come, but are quicker to use
    madvise(memory, bytes, MADV_POPULATE_WRITE);
#endif
}

void FreeZeroed(void* memory, size_t bytes) { bytes < LargeBlock ? std::free(memory) : void(munmap(memory, bytes)); }

uint32_t Pack(const Colour& colour)
{
    float alpha = std::clamp(colour.A, 0.0f, 1.0f);
    auto part = [alpha](float value) { return uint32_t(std::clamp(value * alpha, 0.0f, 1.0f) * 255 + 0.5f); };
    return Channels{part(colour.R), part(colour.G), part(colour.B), uint32_t(alpha * 255 + 0.5f)}.Packed();
}

std::optional<Bitmap> Bitmap::Decode(std::span<const std::byte> bytes)
{
    // A small file can hold a picture that takes gigabytes, and some come from other players.
    const std::optional<PixelArea> size = SizeOf(bytes);
    if (!size || size->IsEmpty() || std::max(size->Width, size->Height) > LongestSide) return std::nullopt;
    SDL_RWops* reader = Reader(bytes);
    if (!reader) return std::nullopt;
    // These checks put the reader back where it began. The 1 given to the load makes it close the
    // reader, even on failure, so only unknown kinds are closed here.
    bool known = IMG_isWEBP(reader) || IMG_isPNG(reader) || IMG_isJPG(reader);
    if (known) return Taken(IMG_Load_RW(reader, 1));
    SDL_RWclose(reader);
    return std::nullopt;
}

std::optional<PixelArea> Bitmap::SizeOf(std::span<const std::byte> bytes)
{
    const PictureHead head{bytes};
    // PNG sizes have 32 bits, joined from halves; one with the top bit set turns negative, and
    // Decode refuses it as empty.
    if (head.Says(12, "IHDR"))
        return PixelArea{0, 0, head.Big(16) << 16 | head.Big(18), head.Big(20) << 16 | head.Big(22)};
    if (head.Says(12, "VP8X"))
        return PixelArea{
            0, 0, 1 + (head.Little(24) | head.Byte(26) << 16), 1 + (head.Little(27) | head.Byte(29) << 16)};
    if (head.Says(12, "VP8 ")) return PixelArea{0, 0, head.Little(26) & 0x3fff, head.Little(28) & 0x3fff};
    if (head.Says(12, "VP8L"))
    {
        // Two sizes less one, of 14 bits each: 49 << 14 | 99 means 100 by 50.
        const int packed = head.Little(21) | head.Little(23) << 16;
        return PixelArea{0, 0, 1 + (packed & 0x3fff), 1 + (packed >> 14 & 0x3fff)};
    }
    return head.Says(0, "\xff\xd8") ? SizeOfJpeg(head) : std::nullopt;
}

std::optional<Bitmap> Bitmap::DecodeSvg(std::span<const std::byte> bytes, int width, int height)
{
    SDL_RWops* reader = Reader(bytes);
    if (!reader) return std::nullopt;
    auto image = Taken(IMG_LoadSizedSVG_RW(reader, width, height));
    // The SVG loader leaves the reader open, unlike the load in Decode.
    SDL_RWclose(reader);
    return image;
}

Bitmap Bitmap::Scaled(int width, int height) const
{
    if (width == Width && height == Height) return *this;
    // Columns first, then rows: 400 by 300 to 100 by 75 goes through 100 by 300, in floats, so
    // that rounding happens once, in Tight.
    auto columns = SharesOf(Width, width), rows = SharesOf(Height, height);
    std::vector<Pixel> narrow(size_t(width) * size_t(Height));
    for (int y = 0; y < Height; ++y)
        for (int x = 0; x < width; ++x)
        {
            const Share& share = columns[size_t(x)];
            const uint32_t* from = Row(y) + share.From;
            Pixel sum = 0;
            for (float part : share.Parts) sum += Loose(*from++) * part;
            narrow[size_t(y) * size_t(width) + size_t(x)] = sum;
        }
    Bitmap scaled(width, height);
    for (int y = 0; y < height; ++y)
    {
        const Share& share = rows[size_t(y)];
        for (int x = 0; x < width; ++x)
        {
            const Pixel* from = narrow.data() + size_t(share.From) * size_t(width) + size_t(x);
            Pixel sum = 0;
            for (float part : share.Parts) sum += *from * part, from += width;
            scaled.Row(y)[x] = Tight(sum);
        }
    }
    return scaled;
}

Bitmap Bitmap::Grey() const
{
    Bitmap grey = *this;
    for (uint32_t& pixel : grey.Pixels)
    {
        auto [r, g, b, a] = Channels::Of(pixel);
        // The weights add up to 256. Opaque red of 255 has light 76 and becomes 120, 57, 57.
        uint32_t light = (r * 77 + g * 150 + b * 29) >> 8;
        auto part = [light](uint32_t value) { return (value + 3 * light) / 4; };
        pixel = Channels{part(r), part(g), part(b), a}.Packed();
    }
    return grey;
}

Bitmap Bitmap::Silhouette() const
{
    Bitmap white = *this;
    // Copies the opacity into all four bytes: 128 becomes 0x80808080, white at that opacity.
    for (uint32_t& pixel : white.Pixels) pixel = (pixel >> 24) * 0x01010101u;
    return white;
}

Bitmap Bitmap::Contoured(float width) const
{
    Pixel sum = 0;
    for (uint32_t pixel : Pixels) sum += Loose(pixel);
    if (sum.w <= 0) return *this;
    // Multiplied colours over the summed opacity: a mean in which clear pixels do not count. Parts
    // of 0.8 and 0.2 then darken to 0.408 and 0.048.
    const Pixel mean = sum / sum.w;
    Pixel dark = mean * mean * 0.45f + mean * 0.15f;  // squaring deepens the hue, where halving would make it dull
    dark.w = 1;

    // The line is the picture's silhouette, moved a little in every direction.
    constexpr int Directions = 16;
    std::vector<uint8_t> covered(Pixels.size());
    for (int i = 0; i < Directions; ++i)
    {
        const float angle = 6.2831853f * float(i) / Directions;
        const int dx = int(std::lround(std::cos(angle) * width)), dy = int(std::lround(std::sin(angle) * width));
        // Both the pixel and the one it is compared with stay inside. The bitmap does not grow, so
        // a line that reaches the border is cut.
        for (int y = std::max(0, -dy); y < std::min(Height, Height - dy); ++y)
            for (int x = std::max(0, -dx); x < std::min(Width, Width - dx); ++x)
            {
                uint8_t& most = covered[size_t(y * Width + x)];
                // The greatest opacity, not a sum, so that overlapping directions do not harden
                // soft edges.
                most = std::max(most, uint8_t(Row(y + dy)[x + dx] >> 24));
            }
    }
    Bitmap whole(Width, Height);
    for (size_t i = 0; i < covered.size(); ++i) whole.Pixels[i] = Tight(dark * float(covered[i]));
    whole.Draw(*this, 0, 0);
    return whole;
}

void Bitmap::Blur(float radius)
{
    int reach = std::max(1, int(radius / 1.7f + 0.5f));  // three averages come near to a soft bell
    auto other = Pixels;
    for (int pass = 0; pass < 3; ++pass)
    {
        // Rows go into the second buffer and columns back, so each pass ends in Pixels and Average
        // never reads what it writes.
        for (int y = 0; y < Height; ++y) Average(Row(y), other.data() + size_t(y) * size_t(Width), Width, 1, reach);
        for (int x = 0; x < Width; ++x) Average(other.data() + x, Pixels.data() + x, Height, size_t(Width), reach);
    }
}

void Bitmap::CopyTo(Bitmap& to, int x, int y) const
{
    // Replaces pixels, opacity included, and does not clip: the target must have room.
    for (int row = 0; row < Height; ++row) std::copy_n(Row(row), Width, to.Row(y + row) + x);
}

void Bitmap::Draw(const Bitmap& over, int x, int y)
{
    for (int j = std::max(0, -y); j < std::min(over.Height, Height - y); ++j)
        for (int i = std::max(0, -x); i < std::min(over.Width, Width - x); ++i)
        {
            uint32_t& to = Row(y + j)[x + i];
            auto [r, g, b, a] = Channels::Of(over.Row(j)[i]);
            auto [tr, tg, tb, ta] = Channels::Of(to);
            auto part = [a](uint32_t top, uint32_t below) {
                // The limit catches rounding and colours brighter than their opacity. Over 200, a
                // part of 100 at opacity 128 gives 100 + 100.
                return std::min(255u, top + (below * (255 - a) + 127) / 255);
            };
            to = Channels{part(r, tr), part(g, tg), part(b, tb), part(a, ta)}.Packed();
        }
}

void Bitmap::SavePng(const std::filesystem::path& file) const
{
    bool isSolid = std::all_of(Pixels.begin(), Pixels.end(), [](uint32_t pixel) { return pixel >> 24 == 255; });
    size_t length = (size_t(Width) * (isSolid ? 3 : 4) + 1) * size_t(Height);
    auto rows = std::make_unique_for_overwrite<std::byte[]>(length);
    std::byte* to = rows.get();
    for (int y = 0; y < Height; ++y)
    {
        *to++ = std::byte(1);  // every byte less the one to its left
        Channels before{};
        for (int x = 0; x < Width; ++x)
        {
            Channels now = Channels::Of(Row(y)[x]);
            // PNG colours are not multiplied: 100 at opacity 128 goes back to 199. Opacity 0 would
            // divide by 0, and 255 changes nothing.
            if (now.A > 0 && now.A < 255)
                for (uint32_t* part : {&now.R, &now.G, &now.B}) *part = std::min(255u, *part * 255 / now.A);
            *to++ = std::byte(now.R - before.R);
            *to++ = std::byte(now.G - before.G);
            *to++ = std::byte(now.B - before.B);
            if (!isSolid) *to++ = std::byte(now.A - before.A);
            // Differences are taken between the divided colours and wrap in a byte: 10 after 20 is
            // 246.
            before = now;
        }
    }
    std::ofstream out(file, std::ios::binary);
    out << PngFile(Width, Height, isSolid ? PngPixels::Rgb : PngPixels::Rgba, {rows.get(), length}) << std::flush;
    if (!out) throw std::runtime_error("cannot write " + file.string());
}
