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

// Which pixels a triangle covers, in whole sixteenths of a pixel: neighbours with a common edge share out its pixels
// exactly. A pixel is covered when its centre lies inside all three edges; one on an upper or left edge belongs to it.
class Outline
{
public:
    Outline(const Vertex& a, const Vertex& b, const Vertex& c) : _corners{&a, &b, &c}
    {
        for (int i = 0; i < 3; ++i)
            _points[i] = {std::lround(_corners[i]->Place.X * One), std::lround(_corners[i]->Place.Y * One)};
        Point first = _points[1] - _points[0], second = _points[2] - _points[0];
        _area = first.X * second.Y - second.X * first.Y;
        if (_area >= 0) return;
        std::swap(_points[1], _points[2]);
        std::swap(_corners[1], _corners[2]);
    }

    bool IsEmpty() const { return _area == 0; }
    int Top() const
    {
        int64_t low = std::min({_points[0].Y, _points[1].Y, _points[2].Y});
        return int(std::max<int64_t>(0, (low - One / 2 + One - 1) / One));
    }
    int Bottom(int height) const
    {
        int64_t high = std::max({_points[0].Y, _points[1].Y, _points[2].Y});
        return int(std::min<int64_t>(height - 1, (high - One / 2) / One));
    }

    // The first and the last pixel of a row; the last comes before the first when there are none.
    std::pair<int, int> PixelsIn(int row, int width) const
    {
        int64_t begin = 0, end = width - 1, centre = row * One + One / 2;
        for (int i = 0; i < 3; ++i)
        {
            const Point& from = _points[i];
            Point way = _points[(i + 1) % 3] - from;
            bool ownsEdge = way.Y < 0 || (way.Y == 0 && way.X > 0);
            int64_t rest = way.X * (centre - from.Y) + way.Y * from.X - way.Y * (One / 2) - (ownsEdge ? 0 : 1);
            int64_t step = -way.Y * One;  // inside: rest + step x >= 0
            if (step > 0) begin = std::max(begin, -Floor(rest, step));
            else if (step < 0) end = std::min(end, Floor(rest, -step));
            else if (rest < 0) end = -1;
        }
        return {int(std::min<int64_t>(begin, width)), int(std::max<int64_t>(end, -1))};
    }

    // How something given at the corners changes from pixel to pixel.
    template <class Value> Slope SlopeOf(Value value) const
    {
        auto units = [](int64_t sixteenths) { return double(sixteenths) / One; };
        Point first = _points[1] - _points[0], second = _points[2] - _points[0];
        double x1 = units(first.X), y1 = units(first.Y), x2 = units(second.X), y2 = units(second.Y);
        double start = value(*_corners[0]), v1 = value(*_corners[1]) - start, v2 = value(*_corners[2]) - start;
        double area = x1 * y2 - x2 * y1;
        double right = (v1 * y2 - v2 * y1) / area, down = (v2 * x1 - v1 * x2) / area;
        return {start - right * units(_points[0].X) - down * units(_points[0].Y), right, down};
    }

private:
    static constexpr int64_t One = 16;
    struct Point
    {
        int64_t X, Y;
        Point operator-(const Point& o) const { return {X - o.X, Y - o.Y}; }
    };
    static int64_t Floor(int64_t n, int64_t d) { return n >= 0 ? n / d : -((-n + d - 1) / d); }

    const Vertex* _corners[3];
    Point _points[3];
    int64_t _area;
};

// Where a row of pixels lies on the picture, with 16 bits behind the point.
class TexelRow
{
public:
    TexelRow(const Bitmap& from, const Slope& u, const Slope& v)
        : _from(from), _u(u), _v(v), _stepU(Fixed(u.Right)), _stepV(Fixed(v.Right)),
          _mostU((from.Width - 1) * 65536 - 1), _mostV((from.Height - 1) * 65536 - 1)
    {}

    void Begin(int first, int last, int row)
    {
        _atU = Fixed(_u.At(first, row));
        _atV = Fixed(_v.At(first, row));
        int64_t lastU = _atU + int64_t(_stepU) * (last - first), lastV = _atV + int64_t(_stepV) * (last - first);
        _isInside = std::min<int64_t>(_atU, lastU) >= 0 && std::max<int64_t>(_atU, lastU) <= _mostU &&
                    std::min<int64_t>(_atV, lastV) >= 0 && std::max<int64_t>(_atV, lastV) <= _mostV;
    }
    Half Next()
    {
        int32_t u = _atU, v = _atV;
        _atU += _stepU;
        _atV += _stepV;
        return _isInside ? Sample(_from, u, v) : Sample(_from, std::clamp(u, 0, _mostU), std::clamp(v, 0, _mostV));
    }

private:
    static int32_t Fixed(double value) { return int32_t(std::floor(value * 65536)); }

    const Bitmap& _from;
    Slope _u, _v;
    int32_t _stepU, _stepV, _mostU, _mostV, _atU = 0, _atV = 0;
    bool _isInside = false;
};
}  // namespace

void SoftPainter::Begin(PageRef target, const Colour& clear)
{
    _target = target ? std::move(target) : _screen;
    std::fill(_target->Pixels.Pixels.begin(), _target->Pixels.Pixels.end(), Pack(clear));
}

void SoftPainter::Draw(const PageRef& page, std::span<const Vertex> vertices, std::span<const int> corners)
{
    if (page->Pixels.IsEmpty()) return;  // only the graphics card of an earlier painter has them
    for (size_t i = 0; i + 2 < corners.size(); i += 3)
        Triangle(page->Pixels, vertices[size_t(corners[i])], vertices[size_t(corners[i + 1])],
            vertices[size_t(corners[i + 2])]);
}

void SoftPainter::Triangle(const Bitmap& from, const Vertex& a, const Vertex& b, const Vertex& c)
{
    Outline outline(a, b, c);
    if (outline.IsEmpty()) return;
    Bitmap& target = _target->Pixels;
    TexelRow texels(from, outline.SlopeOf([&](const Vertex& v) { return double(v.Texel.X) * from.Width - 0.5; }),
        outline.SlopeOf([&](const Vertex& v) { return double(v.Texel.Y) * from.Height - 0.5; }));

    // The colour of a pixel, from its texel and its place.
    auto fill = [&](auto colourOf) {
        for (int y = outline.Top(), bottom = outline.Bottom(target.Height); y <= bottom; ++y)
        {
            auto [first, last] = outline.PixelsIn(y, target.Width);
            if (first > last) continue;
            texels.Begin(first, last, y);
            uint32_t* to = target.Row(y) + first;
            for (int x = first; x <= last; ++x) Blend(to++, colourOf(texels.Next(), x, y));
        }
    };
    bool isPlain = a.Colour == b.Colour && b.Colour == c.Colour;
    if (isPlain && a.Colour == ~0u) return fill([](Half texel, int, int) { return texel; });
    if (isPlain)
    {
        Half tint = Load(&a.Colour);
        for (int i = 0; i < 4; ++i) tint[i] = Weight(tint[i]);
        return fill([&](Half texel, int, int) { return (texel * tint) >> 8; });
    }
    Slope parts[4];
    for (int i = 0; i < 4; ++i)
        parts[i] = outline.SlopeOf([i](const Vertex& v) { return double(v.Colour >> (8 * i) & 255); });
    fill([&](Half texel, int x, int y) {
        Half tint;
        for (int i = 0; i < 4; ++i) tint[i] = Weight(uint16_t(std::clamp(parts[i].At(x, y) + 0.5, 0.0, 255.0)));
        return (texel * tint) >> 8;
    });
}
