/*
 * Stores a bitmap as a stream of bytes and restores it. The constructor walks the pixels row after
 * row and writes the longer of two kinds of run, or else the shortest difference that fits. CopyTo
 * replays these steps with the same state: both sides begin with a clear pixel as the last one and
 * renew it after each step, so a change to the format must be made in both.
 */
#include "Engine/Draw/Pictures/CompactBitmap.h"
#include <algorithm>
#include <utility>

namespace
{
// The first byte of a step tells its kind. A run is so many more pixels like the last one, or each like the one above
// it. The others are one pixel, which differs from the last one in so many bits of each colour and of its opacity.
constexpr uint8_t RunAbove = 0x40, Small = 0x80, Middle = 0xc0, Large = 0xe0, Whole = 0xf0;
// The length less one takes the six bits below RunAbove.
constexpr int LongestRun = 64;

// Wraps like a byte: from 250 to 3 is 9, and After wraps the sum in the same way.
int Difference(uint32_t from, uint32_t to, int shift) { return int8_t((to >> shift) - (from >> shift)); }

bool Fits(uint32_t from, uint32_t to, int colours, int opacity)
{
    const auto fits = [&](int shift, int bits) {
        // 2 bits hold -2 to 1; 0 bits allow no difference.
        const int difference = Difference(from, to, shift), half = 1 << bits >> 1;
        return difference == 0 || (difference >= -half && difference < half);
    };
    return fits(0, colours) && fits(8, colours) && fits(16, colours) && fits(24, opacity);
}

uint32_t Step(uint32_t from, uint32_t to, int colours, int opacity)
{
    uint32_t step = 0;
    for (int shift = 0; shift < 32; shift += 8)
    {
        const int bits = shift < 24 ? colours : opacity;
        // Red ends up highest: +1, -1 and 0 in 2 bits each give 01 11 00, which Small makes 0x9c.
        step = step << bits | (uint32_t(Difference(from, to, shift)) & ((1u << bits) - 1));
    }
    return step;
}

uint32_t After(uint32_t from, uint32_t step, int colours, int opacity)
{
    const auto part = [&](int shift, int behind, int bits) {
        // Moves the bits to the top and back down, which restores their sign. Without bits the
        // shift would be by 32, which is undefined.
        const int difference = bits ? int(step << (32 - behind - bits)) >> (32 - bits) : 0;
        return ((from >> shift) + uint32_t(difference) & 255) << shift;
    };
    return part(0, 2 * colours + opacity, colours) | part(8, colours + opacity, colours) | part(16, opacity, colours) |
           part(24, 0, opacity);
}
}  // namespace

CompactBitmap::CompactBitmap(const Bitmap& bitmap) : Width(bitmap.Width), Height(bitmap.Height)
{
    const auto put = [this](uint32_t value, int bytes) {
        while (bytes-- > 0) _bytes.push_back(uint8_t(value >> 8 * bytes));
    };
    uint32_t last = 0;
    const auto end = bitmap.Pixels.end();
    for (auto at = bitmap.Pixels.begin(); at != end;)
    {
        const auto longest = at + std::min<ptrdiff_t>(LongestRun, end - at);
        const auto same = std::find_if(at, longest, [last](uint32_t pixel) { return pixel != last; }) - at;
        const bool hasAbove = at - bitmap.Pixels.begin() >= Width;
        const auto above = hasAbove ? std::mismatch(at, longest, at - Width).first - at : 0;
        if (const auto run = std::max(same, above); run > 0)
        {
            // A run of 10 like the pixels above is written as 9 | 0x40 = 0x49.
            put(uint32_t(run - 1) | (above > same ? RunAbove : 0), 1);
            at += run;
            last = at[-1];
            continue;
        }
        const uint32_t pixel = *at++;
        if (Fits(last, pixel, 2, 0)) put(Small | Step(last, pixel, 2, 0), 1);
        else if (Fits(last, pixel, 3, 4)) put(Middle << 8 | Step(last, pixel, 3, 4), 2);
        else if (Fits(last, pixel, 5, 5)) put(Large << 16 | Step(last, pixel, 5, 5), 3);
        else put(Whole, 1), put(pixel, 4);
        last = pixel;
    }
    _bytes.shrink_to_fit();
}

Bitmap CompactBitmap::Expanded() const
{
    Bitmap bitmap(Width, Height);
    CopyTo(bitmap, 0, 0);
    return bitmap;
}

void CompactBitmap::ExpandInto(Bitmap& bitmap) const
{
    const size_t pixels = size_t(Width) * size_t(Height);
    // Memory that is used again may hold old pixels, for the allocator does not clear them; CopyTo
    // writes over each one.
    if (pixels > bitmap.Pixels.capacity()) bitmap = Bitmap(Width, Height);
    bitmap.Pixels.resize(pixels);
    bitmap.Width = Width, bitmap.Height = Height;
    CopyTo(bitmap, 0, 0);
}

void CompactBitmap::CopyTo(Bitmap& to, int x, int y) const
{
    const uint8_t* from = _bytes.data();
    const auto take = [&from](int bytes) {
        uint32_t value = 0;
        while (bytes-- > 0) value = value << 8 | *from++;
        return value;
    };
    uint32_t last = 0;
    int run = 0;
    bool isAbove = false;
    for (int row = y; row < y + Height; ++row)
        for (uint32_t *at = to.Row(row) + x, *end = at + Width; at != end;)
        {
            if (run > 0)
            {
                const int part = std::min(run, int(end - at));
                // Looks up in the target, whose rows may be longer than this picture's. What is
                // left of a run at the row's end goes on in the next row.
                at = isAbove ? std::copy_n(at - to.Width, part, at) : std::fill_n(at, part, last);
                last = at[-1];
                run -= part;
                continue;
            }
            // Only looked at here: take reads it again, as it also holds bits of the step. For
            // Whole it is skipped.
            const uint8_t kind = *from;
            if (kind < Small)
            {
                run = int(take(1)) % LongestRun + 1;
                isAbove = kind >= RunAbove;
                continue;
            }
            if (kind < Middle) last = After(last, take(1), 2, 0);
            else if (kind < Large) last = After(last, take(2), 3, 4);
            else if (kind < Whole) last = After(last, take(3), 5, 5);
            else last = (++from, take(4));
            *at++ = last;
        }
}
