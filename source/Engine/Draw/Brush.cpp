#include "Engine/Draw/Brush.h"
#include "Engine/Data/EnumTable.h"
#include <array>
#include <utility>

namespace
{
// A few corners on the stack; clipping adds one for every cut.
struct Polygon
{
    std::array<Corner, 24> Corners;
    size_t Count = 0;

    Polygon() = default;
    explicit Polygon(std::span<const Corner> from)
    {
        for (const Corner& corner : from) Add(corner);
    }
    void Add(const Corner& corner)
    {
        if (Count < Corners.size()) Corners[Count++] = corner;
    }
    std::span<Corner> All() { return {Corners.data(), Count}; }
};

uint32_t Between(uint32_t from, uint32_t to, float t)
{
    if (from == to) return from;
    uint32_t mixed = 0;
    for (int shift = 0; shift < 32; shift += 8)
    {
        float a = float(from >> shift & 255), b = float(to >> shift & 255);
        mixed |= uint32_t(a + (b - a) * t + 0.5f) << shift;
    }
    return mixed;
}

// Clips a polygon to the inner side of a line.
Polygon CutBy(std::span<const Corner> from, Vector2 point, Vector2 inwards)
{
    Polygon cut;
    auto side = [&](const Corner& corner) {
        return (corner.Place.X - point.X) * inwards.X + (corner.Place.Y - point.Y) * inwards.Y;
    };
    for (size_t i = 0; i < from.size(); ++i)
    {
        const Corner &a = from[i], &b = from[(i + 1) % from.size()];
        float sideA = side(a), sideB = side(b);
        if (sideA >= 0) cut.Add(a);
        if ((sideA >= 0) != (sideB >= 0))
        {
            float t = sideA / (sideA - sideB);
            cut.Add({Lerp(a.Place, b.Place, t), Lerp(a.Texel, b.Texel, t), Between(a.Colour, b.Colour, t)});
        }
    }
    return cut;
}

Bounds Around(std::span<const Corner> polygon)
{
    Bounds box{polygon[0].Place, polygon[0].Place};
    for (const Corner& corner : polygon.subspan(1)) box = box.With({corner.Place, corner.Place});
    return box;
}

bool Holds(const Bounds& outer, const Bounds& inner)
{
    return inner.Min.X >= outer.Min.X && inner.Min.Y >= outer.Min.Y && inner.Max.X <= outer.Max.X &&
           inner.Max.Y <= outer.Max.Y;
}

Polygon Inside(std::span<const Corner> polygon, const Bounds& box)
{
    Polygon cut = CutBy(polygon, box.Min, {1, 0});
    cut = CutBy(cut.All(), box.Min, {0, 1});
    cut = CutBy(cut.All(), box.Max, {-1, 0});
    return CutBy(cut.All(), box.Max, {0, -1});
}
}  // namespace

const NameTable& NamesOf(MaskMode) { return EnumTable<MaskMode>(); }
const NameTable& NamesOf(DrawMode) { return EnumTable<DrawMode>(); }
const NameTable& NamesOf(FillMode) { return EnumTable<FillMode>(); }

void Brush::Begin(const Placement& place, const Renderer& of, float opacity, const Bounds& clip)
{
    _place = place;
    _clip = clip;
    _masked = of.Masks == MaskMode::Outside && !_masks.empty();
    Tint = of.Tint.WithAlpha(of.Tint.A * opacity);
    Glow = of.Glow.WithAlpha(of.Glow.A * Tint.A);
    Grey = of.Grey;
}

// Pages overlap their neighbours by a few pixels, and a shadow reaches beyond its picture.
static bool ShowsOnlyItsRim(const Bounds& picture, const Bounds& clip)
{
    constexpr float Rim = 8;  // pixels
    const Vector2 whole = picture.Size(), shown = picture.Common(clip).Size();
    return shown.X < std::min(Rim, whole.X) || shown.Y < std::min(Rim, whole.Y);
}

// A side that the object's own place lies on stays there: a strip with its pivot at one end goes on from the other.
Bounds Brush::Widened(const Bounds& at, float step) const
{
    const Vector2 corner = _place.Undo(_clip.Min), opposite = _place.Undo(_clip.Max);
    const float left = std::min(corner.X, opposite.X), right = std::max(corner.X, opposite.X);
    Bounds wide = at;
    if (at.Min.X < 0 && left < at.Min.X) wide.Min.X -= step * std::ceil((at.Min.X - left) / step);
    if (at.Max.X > 0 && right > at.Max.X) wide.Max.X += step * std::ceil((right - at.Max.X) / step);
    return wide;
}

void Brush::Show(const Picture& picture, const Bounds& at, const PictureStyle& style)
{
    if ((Tint.A <= 0 && !OnlyExpects) || at.IsEmpty()) return;
    bool stretched = style.Mode == DrawMode::Simple;
    // One that is pulled to a side gets as many texels as pixels, not as many as its longer side would need.
    const Vector2 size = at.Size(), own = picture.Size;
    float scale = _place.Scale() * (stretched ? std::sqrt(size.X * size.Y / (own.X * own.Y)) : style.BorderScale);
    if (scale <= 0) return;
    // What is black but for its glow is drawn at once: it never shows black while its glow is still being made.
    const bool isSilhouette = Glow.A > 0 && Tint.WithAlpha(1) == Black && !style.Inverted && !style.Additive;
    PictureLook look = style.Inverted ? PictureLook::Hole : Grey ? PictureLook::Grey : PictureLook::Plain;
    if (isSilhouette) look = PictureLook::White;
    if (OnlyExpects)
    {
        picture.Expect(scale, look);
        constexpr float WidestGlowing = 320;  // pixels: pieces glow, grounds and rays never do
        if (style.MayGlow && at.Size().X * _place.Scale() <= WidestGlowing) picture.Expect(scale, PictureLook::White);
        return;
    }

    // A picture on another page, or far down a list, must not keep this frame waiting.
    const Bounds seen = _place.Around(style.Endless ? Widened(at, size.X) : at);
    const Vector2 shadowReach = seen.Size() / 4 + Vector2{64, 64};
    if (Bounds{seen.Min - shadowReach, seen.Max + shadowReach}.Common(_clip).IsEmpty())
        return picture.Expect(scale, look);

    auto draw = [&](PictureLook look, uint32_t colour) {
        const size_t missing = _atlas.Missing.size();
        const Picture::Packed packed = picture.Pack(scale, look);
        if (ShowsOnlyItsRim(seen, _clip)) _atlas.Missing.resize(missing);
        if (!packed.Pixels) return;
        _pieces.clear();
        if (style.Mode == DrawMode::Tiled || style.Endless) Tile(packed, picture, at, style);
        else Cut(packed, picture, at, style);
        for (const Piece& piece : _pieces)
        {
            Corner corners[4] = {{piece.Min, {piece.TexelMin.X, piece.TexelMax.Y}, colour},
                {{piece.Max.X, piece.Min.Y}, piece.TexelMax, colour},
                {piece.Max, {piece.TexelMax.X, piece.TexelMin.Y}, colour},
                {{piece.Min.X, piece.Max.Y}, piece.TexelMin, colour}};
            Fill(packed.Pixels->In, corners, at, style);
        }
    };
    constexpr uint32_t Added = 0xffffff;  // without opacity colours are added
    if (isSilhouette) return draw(look, Pack(Tint) | (Pack(Glow) & Added));
    draw(look, style.Additive ? Pack(Tint) & Added : Pack(Tint));
    if (Glow.A > 0) draw(PictureLook::White, Pack(Glow) & Added);
}

// The part of a packed picture that shows it, in texels: without its shadow and the clear pixel around.
static Bounds TexelsOf(const Picture::Packed& packed)
{
    const PixelArea& patch = packed.Pixels->Place;
    return {{float(patch.X + packed.Outset), float(patch.Y + packed.Outset)},
        {float(patch.X + patch.Width - packed.Outset), float(patch.Y + patch.Height - packed.Outset)}};
}

// Covers the place with copies of the picture. Texels count downwards. Where an endless picture is no tile, each copy
// is as large as the place, but for its soft rim, and mirrors its neighbours.
void Brush::Tile(const Picture::Packed& packed, const Picture& picture, const Bounds& at, const PictureStyle& style)
{
    const bool mirrors = style.Mode != DrawMode::Tiled;
    Bounds texels = TexelsOf(packed);
    const Vector2 half{0.5f, mirrors ? 0 : 0.5f}, rim{mirrors ? at.Size().X / texels.Size().X / 2 : 0, 0};
    texels = {texels.Min + half, texels.Max - half};
    const Bounds one{at.Min + rim, at.Max - rim};
    const Vector2 tile = mirrors ? one.Size() : picture.Size * style.BorderScale;
    const Bounds all = style.Endless ? Widened(one, tile.X) : one;
    auto texel = [&](float x, float y) {
        return Vector2{texels.Min.X + texels.Size().X * x, texels.Max.Y - texels.Size().Y * y};
    };
    Vector2 start =
        all.Min +
        Vector2{style.Scroll.X - std::ceil(style.Scroll.X), style.Scroll.Y - std::ceil(style.Scroll.Y)} * tile;
    for (float y = start.Y; y < all.Max.Y; y += tile.Y)
        for (float x = start.X; x < all.Max.X; x += tile.X)
        {
            Bounds seen = Bounds{{x, y}, {x + tile.X, y + tile.Y}}.Common(all);
            if (seen.IsEmpty()) continue;
            float left = (seen.Min.X - x) / tile.X, right = (seen.Max.X - x) / tile.X;
            float low = (seen.Min.Y - y) / tile.Y, high = (seen.Max.Y - y) / tile.Y;
            const bool isOdd = std::lround((x - one.Min.X) / tile.X) % 2 != 0;
            if (mirrors && isOdd != style.FlipX) left = 1 - left, right = 1 - right;
            _pieces.push_back({seen.Min, seen.Max, texel(left, high), texel(right, low)});
        }
}

// Divides a picture into the pieces that are stretched differently: nine with borders, else one.
void Brush::Cut(const Picture::Packed& packed, const Picture& picture, const Bounds& at, const PictureStyle& style)
{
    bool sliced = style.Mode == DrawMode::Sliced;
    Borders slices = sliced ? picture.Slices : Borders{};
    float margin = style.Inverted ? 0 : float(packed.Outset) + 1;  // with its shadow and the clear pixel around
    Bounds texels = TexelsOf(packed);

    struct Line
    {
        std::array<float, 4> Places, Texels;
    };
    auto divide = [&](float min, float max, float low, float high, float texelLow, float texelHigh) {
        float unit = sliced ? style.BorderScale : (max - min) / std::abs(texelHigh - texelLow) * packed.Scale;
        if ((low + high) * unit > max - min) unit = (max - min) / (low + high);
        float texel = unit / packed.Scale, way = texelHigh > texelLow ? 1.0f : -1.0f;
        Line line{{min - margin * texel, min + low * unit, max - high * unit, max + margin * texel},
            {texelLow - way * margin, texelLow + way * low * packed.Scale, texelHigh - way * high * packed.Scale,
                texelHigh + way * margin}};
        if (low == 0 && high == 0)  // in one piece
        {
            line.Places[1] = line.Places[2] = line.Places[3];
            line.Texels[1] = line.Texels[2] = line.Texels[3];
        }
        return line;
    };
    Line x = divide(at.Min.X, at.Max.X, slices.Left, slices.Right, texels.Min.X, texels.Max.X);
    Line y = divide(at.Min.Y, at.Max.Y, slices.Bottom, slices.Top, texels.Max.Y, texels.Min.Y);

    for (size_t j = 0; j < 3; ++j)
        for (size_t i = 0; i < 3; ++i)
        {
            Piece piece{{x.Places[i], y.Places[j]}, {x.Places[i + 1], y.Places[j + 1]}, {x.Texels[i], y.Texels[j + 1]},
                {x.Texels[i + 1], y.Texels[j]}};
            bool isHollow = style.Hollow && i == 1 && j == 1;
            if (piece.Min.X >= piece.Max.X || piece.Min.Y >= piece.Max.Y || isHollow) continue;
            Flip(piece, at, style);
            _pieces.push_back(piece);
        }
}

void Brush::Flip(Piece& piece, const Bounds& at, const PictureStyle& style)
{
    Vector2 sum = at.Min + at.Max;
    if (style.FlipX)
    {
        piece.Min.X = std::exchange(piece.Max.X, sum.X - piece.Min.X);
        piece.Min.X = sum.X - piece.Min.X;
        std::swap(piece.TexelMin.X, piece.TexelMax.X);
    }
    if (style.FlipY)
    {
        piece.Min.Y = std::exchange(piece.Max.Y, sum.Y - piece.Min.Y);
        piece.Min.Y = sum.Y - piece.Min.Y;
        std::swap(piece.TexelMin.Y, piece.TexelMax.Y);
    }
}

// Shows the filled part of a piece, or the rest of it.
void Brush::Fill(const PageRef& page, std::span<const Corner> piece, const Bounds& at, const PictureStyle& style)
{
    const bool isWhole = style.Fill == FillMode::None || style.Filled >= 1;
    if (isWhole || style.Filled <= 0)
    {
        if (isWhole != style.Rest) Put(page, piece);
        return;
    }
    const float kept = style.Rest ? -1 : 1;  // side of each cut
    Vector2 end = at.Min + at.Size() * style.Filled, start = at.Max - at.Size() * style.Filled, centre = at.Centre();
    switch (style.Fill)
    {
    case FillMode::FromLeft: return Put(page, CutBy(piece, end, {-kept, 0}).All());
    case FillMode::FromRight: return Put(page, CutBy(piece, start, {kept, 0}).All());
    case FillMode::FromBottom: return Put(page, CutBy(piece, end, {0, -kept}).All());
    case FillMode::FromTop: return Put(page, CutBy(piece, start, {0, kept}).All());
    default: break;
    }
    float angle = style.Filled * 6.2831853f;  // clockwise from the top
    const Vector2 before = Vector2{-std::cos(angle), std::sin(angle)} * kept;
    Polygon right = CutBy(piece, centre, {1, 0}), left = CutBy(piece, centre, {-1, 0});
    const bool isRightCut = style.Filled <= 0.5f;
    Put(page, CutBy(isRightCut ? right.All() : left.All(), centre, before).All());
    if (isRightCut == style.Rest) Put(page, isRightCut ? left.All() : right.All());
}

void Brush::Rectangle(const Bounds& at, const Colour& colour)
{
    if (at.IsEmpty()) return;
    uint32_t packed = Pack(colour * Tint);
    Vector2 places[4] = {at.Min, {at.Max.X, at.Min.Y}, at.Max, {at.Min.X, at.Max.Y}};
    Corner inner[4], outer[4];
    float soft = _place.IsUpright() ? 0 : 0.5f / std::max(_place.Scale(), 1e-3f);
    for (size_t i = 0; i < 4; ++i)
    {
        Vector2 away{i == 0 || i == 3 ? -soft : soft, i < 2 ? -soft : soft};
        inner[i] = {_place(places[i] - away), {}, packed};
        outer[i] = {_place(places[i] + away), {}, 0};
    }
    EmitWhite(inner);
    if (soft > 0)
        for (size_t i = 0; i < 4; ++i)
        {
            Corner edge[4] = {inner[i], outer[i], outer[(i + 1) % 4], inner[(i + 1) % 4]};
            EmitWhite(edge);
        }
}

void Brush::FilledRectangle(const Bounds& at, const PictureStyle& style)
{
    const uint32_t colour = Pack(Tint);
    const Corner corners[4] = {{at.Min, Atlas::WhiteTexel, colour}, {{at.Max.X, at.Min.Y}, Atlas::WhiteTexel, colour},
        {at.Max, Atlas::WhiteTexel, colour}, {{at.Min.X, at.Max.Y}, Atlas::WhiteTexel, colour}};
    Fill(PageRef(_list.PageForWhite(_atlas)), corners, at, style);
}

void Brush::Band(std::span<const Vector2> points, std::span<const float> widths, std::span<const Colour> colours)
{
    struct Edge
    {
        Corner Soft[2], Firm[2];
    } before{};
    float scale = _place.Scale();
    for (size_t i = 0; i < points.size(); ++i)
    {
        Vector2 here = _place(points[i]);
        Vector2 along =
            (_place(points[std::min(i + 1, points.size() - 1)]) - _place(points[i > 0 ? i - 1 : 0])).Normalised();
        Vector2 across{-along.Y, along.X};
        float half = widths[i] * scale / 2;
        Colour colour = colours[i] * Tint;
        uint32_t packed = Pack(colour.WithAlpha(colour.A * std::min(1.0f, half * 2)));
        float firm = std::max(0.0f, half - 0.5f), soft = half + 0.5f;
        Edge now{{{here - across * soft, {}, 0}, {here + across * soft, {}, 0}},
            {{here - across * firm, {}, packed}, {here + across * firm, {}, packed}}};
        if (i > 0)
        {
            Corner middle[4] = {before.Firm[0], now.Firm[0], now.Firm[1], before.Firm[1]};
            Corner low[4] = {before.Soft[0], now.Soft[0], now.Firm[0], before.Firm[0]};
            Corner high[4] = {before.Firm[1], now.Firm[1], now.Soft[1], before.Soft[1]};
            EmitWhite(middle);
            EmitWhite(low);
            EmitWhite(high);
        }
        before = now;
    }
}

void Brush::Stamp(const Patch& patch, const Bounds& at, uint32_t colour, float liftLeft, float liftRight)
{
    const PixelArea& from = patch.Place;
    Vector2 texel{at.Size().X / float(from.Width), at.Size().Y / float(from.Height)};
    Vector2 min = at.Min - texel, max = at.Max + texel;  // plus a transparent border of one texel
    float left = float(from.X - 1), right = float(from.X + from.Width + 1);
    float top = float(from.Y - 1), bottom = float(from.Y + from.Height + 1);
    Corner corners[4] = {{{min.X, min.Y + liftLeft}, {left, bottom}, colour},
        {{max.X, min.Y + liftRight}, {right, bottom}, colour}, {{max.X, max.Y + liftRight}, {right, top}, colour},
        {{min.X, max.Y + liftLeft}, {left, top}, colour}};
    Put(patch.In, corners);
}

void Brush::Put(const PageRef& page, std::span<const Corner> polygon)
{
    Polygon placed(polygon);
    for (Corner& corner : placed.All()) corner.Place = _place(corner.Place);
    Emit(page, placed.All());
}

void Brush::EmitWhite(std::span<Corner> polygon)
{
    const PageRef& page = _list.PageForWhite(_atlas);
    for (Corner& corner : polygon) corner.Texel = Atlas::WhiteTexel;
    Emit(page, polygon);
}

void Brush::Emit(const PageRef& page, std::span<const Corner> polygon)
{
    if (polygon.size() < 3) return;
    Bounds box = Around(polygon);
    if (!box.Touches(_clip)) return;
    if (Holds(_clip, box)) return EmitUnmasked(page, polygon, 0);
    EmitUnmasked(page, Inside(polygon, _clip).All(), 0);
}

// Leaves out what the masks cover: the rest of each is at most four pieces.
void Brush::EmitUnmasked(const PageRef& page, std::span<const Corner> polygon, size_t mask)
{
    if (polygon.size() < 3) return;
    if (!_masked || mask == _masks.size()) return _list.Add(page, polygon);
    const Bounds& hole = _masks[mask];
    if (!Around(polygon).Touches(hole)) return EmitUnmasked(page, polygon, mask + 1);

    EmitUnmasked(page, CutBy(polygon, hole.Min, {-1, 0}).All(), mask + 1);
    EmitUnmasked(page, CutBy(polygon, hole.Max, {1, 0}).All(), mask + 1);
    Polygon between = CutBy(polygon, hole.Min, {1, 0});
    between = CutBy(between.All(), hole.Max, {-1, 0});
    EmitUnmasked(page, CutBy(between.All(), hole.Min, {0, -1}).All(), mask + 1);
    EmitUnmasked(page, CutBy(between.All(), hole.Max, {0, 1}).All(), mask + 1);
}
