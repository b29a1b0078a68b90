#include "Engine/Draw/SoftPainter.h"
#include <cstring>

namespace
{
using Wide = uint16_t __attribute__((ext_vector_type(8)));  // two pixels
using Half = uint16_t __attribute__((ext_vector_type(4)));  // one pixel
using Bytes8 = uint8_t __attribute__((ext_vector_type(8)));
using Bytes4 = uint8_t __attribute__((ext_vector_type(4)));

Half Load(const uint32_t* pixel)
{
    Bytes4 bytes;
    std::memcpy(&bytes, pixel, 4);
    return __builtin_convertvector(bytes, Half);
}
Wide LoadTwo(const uint32_t* pixels)
{
    Bytes8 bytes;
    std::memcpy(&bytes, pixels, 8);
    return __builtin_convertvector(bytes, Wide);
}
void Store(uint32_t* to, Half pixel)
{
    Bytes4 bytes = __builtin_convertvector(pixel, Bytes4);
    std::memcpy(to, &bytes, 4);
}
uint16_t Weight(uint16_t part) { return uint16_t(part + (part >> 7)); }  // 0 to 255 becomes 0 to 256

// Between four texels; u and v have 16 bits behind the point.
Half Sample(const Bitmap& from, int32_t u, int32_t v)
{
    const uint32_t* at = from.Pixels.data() + size_t(v >> 16) * size_t(from.Width) + size_t(u >> 16);
    uint16_t x = uint16_t(u >> 8 & 255), y = uint16_t(v >> 8 & 255);
    Wide both = (LoadTwo(at) * uint16_t(256 - y) + LoadTwo(at + from.Width) * y) >> 8;
    return (both.lo * uint16_t(256 - x) + both.hi * x) >> 8;
}

void Blend(uint32_t* to, Half over)
{
    Half sum = over + ((Load(to) * uint16_t(256 - Weight(over.w))) >> 8);
    Store(to, __builtin_elementwise_min(sum, Half(255)));
}

// A value that changes evenly over a triangle.
struct Slope
{
    double Start, Right, Down;  // at the upper left corner of the target, and a pixel further
    double At(int x, int y) const { return Start + Right * (x + 0.5) + Down * (y + 0.5); }
};
}  // namespace

void SoftPainter::Begin(PageRef target, const Colour& clear)
{
    _target = target ? std::move(target) : _screen;
    std::fill(_target->Pixels.Pixels.begin(), _target->Pixels.Pixels.end(), Pack(clear));
}

void SoftPainter::Draw(const PageRef& page, std::span<const Vertex> vertices, std::span<const int> corners)
{
    for (size_t i = 0; i + 2 < corners.size(); i += 3)
        Triangle(page->Pixels, vertices[size_t(corners[i])], vertices[size_t(corners[i + 1])],
            vertices[size_t(corners[i + 2])]);
}

void SoftPainter::Triangle(const Bitmap& from, const Vertex& a, const Vertex& b, const Vertex& c)
{
    // Whole sixteenths of a pixel: neighbours with a common edge share out its pixels exactly.
    constexpr int64_t One = 16;
    struct Point
    {
        int64_t X, Y;
    } points[3];
    const Vertex* all[3] = {&a, &b, &c};
    for (int i = 0; i < 3; ++i) points[i] = {std::lround(all[i]->Place.X * One), std::lround(all[i]->Place.Y * One)};

    int64_t area = (points[1].X - points[0].X) * (points[2].Y - points[0].Y) -
                   (points[2].X - points[0].X) * (points[1].Y - points[0].Y);
    if (area == 0) return;
    if (area < 0)
    {
        std::swap(points[1], points[2]);
        std::swap(all[1], all[2]);
        area = -area;
    }

    Bitmap& target = _target->Pixels;
    int64_t low = std::min({points[0].Y, points[1].Y, points[2].Y}),
            high = std::max({points[0].Y, points[1].Y, points[2].Y});
    int top = int(std::max<int64_t>(0, (low - One / 2 + One - 1) / One)),
        bottom = int(std::min<int64_t>(target.Height - 1, (high - One / 2) / One));

    auto slope = [&](auto value) {
        double x1 = double(points[1].X - points[0].X) / One, y1 = double(points[1].Y - points[0].Y) / One;
        double x2 = double(points[2].X - points[0].X) / One, y2 = double(points[2].Y - points[0].Y) / One;
        double first = value(*all[0]), v1 = value(*all[1]) - first, v2 = value(*all[2]) - first,
               whole = x1 * y2 - x2 * y1;
        double right = (v1 * y2 - v2 * y1) / whole, down = (v2 * x1 - v1 * x2) / whole;
        return Slope{first - right * double(points[0].X) / One - down * double(points[0].Y) / One, right, down};
    };
    Slope u = slope([&](const Vertex& v) { return double(v.Texel.X) * from.Width - 0.5; });
    Slope v = slope([&](const Vertex& v) { return double(v.Texel.Y) * from.Height - 0.5; });
    bool plain = a.Colour == b.Colour && b.Colour == c.Colour;
    Slope parts[4];
    if (!plain)
        for (int i = 0; i < 4; ++i)
            parts[i] = slope([i](const Vertex& v) { return double(v.Colour >> (8 * i) & 255); });
    Half tint = Load(&a.Colour);
    for (int i = 0; i < 4; ++i) tint[i] = Weight(tint[i]);
    bool white = plain && a.Colour == ~0u;

    auto fixed = [](double value) { return int32_t(std::floor(value * 65536)); };
    int32_t stepU = fixed(u.Right), stepV = fixed(v.Right), mostU = (from.Width - 1) * 65536 - 1,
            mostV = (from.Height - 1) * 65536 - 1;

    for (int y = top; y <= bottom; ++y)
    {
        // The pixels whose centres lie inside all three edges; those on an upper or left edge belong to it.
        int64_t begin = 0, end = target.Width - 1, centreY = y * One + One / 2;
        for (int i = 0; i < 3; ++i)
        {
            const Point &p = points[i], &q = points[(i + 1) % 3];
            int64_t dx = q.X - p.X, dy = q.Y - p.Y;
            bool owns = dy < 0 || (dy == 0 && dx > 0);
            int64_t rest = dx * (centreY - p.Y) + dy * p.X - dy * (One / 2) - (owns ? 0 : 1),
                    by = -dy * One;  // rest + by x >= 0
            auto floored = [](int64_t n, int64_t d) { return n >= 0 ? n / d : -((-n + d - 1) / d); };
            if (by > 0) begin = std::max(begin, -floored(rest, by));
            else if (by < 0) end = std::min(end, floored(rest, -by));
            else if (rest < 0) end = -1;
        }
        if (begin > end) continue;

        int first = int(begin), last = int(end);
        uint32_t* to = target.Row(y) + first;
        int32_t atU = fixed(u.At(first, y)), atV = fixed(v.At(first, y));
        int64_t lastU = atU + int64_t(stepU) * (last - first), lastV = atV + int64_t(stepV) * (last - first);
        bool inside = std::min<int64_t>(atU, lastU) >= 0 && std::max<int64_t>(atU, lastU) <= mostU &&
                      std::min<int64_t>(atV, lastV) >= 0 && std::max<int64_t>(atV, lastV) <= mostV;
        auto run = [&](auto colour) {
            for (int x = first; x <= last; ++x, ++to, atU += stepU, atV += stepV)
            {
                Half texel = inside ? Sample(from, atU, atV)
                                    : Sample(from, std::clamp(atU, 0, mostU), std::clamp(atV, 0, mostV));
                Blend(to, colour(texel, x));
            }
        };
        if (white) run([](Half texel, int) { return texel; });
        else if (plain) run([&](Half texel, int) { return (texel * tint) >> 8; });
        else
            run([&](Half texel, int x) {
                Half here;
                for (int i = 0; i < 4; ++i) here[i] = Weight(uint16_t(std::clamp(parts[i].At(x, y) + 0.5, 0.0, 255.0)));
                return (texel * here) >> 8;
            });
    }
}
