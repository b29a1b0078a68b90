#include "Common/Tutorial/HoleFrames.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Fields.h"
#include "Engine/Draw/Brush.h"
#include <algorithm>

// The part of a frame that lies in a direction: a side for (1, 0), a corner for (1, 1).
static Bounds FramePart(const HoleFrames::Frame& frame, Vector2 outwards)
{
    auto reach = [&](float& min, float& max, float direction) {
        if (direction > 0) min = max, max += frame.Width;
        if (direction < 0) max = min, min -= frame.Width;
    };
    Bounds part = frame.Lit;
    reach(part.Min.X, part.Max.X, outwards.X);
    reach(part.Min.Y, part.Max.Y, outwards.Y);
    return part;
}

void HoleFrames::Draw(Brush& brush)
{
    for (const Frame& frame : Frames)
    {
        for (Vector2 side : {Vector2{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) DrawSide(brush, frame, side);
        for (Vector2 corner : {Vector2{1, 1}, {-1, 1}, {1, -1}, {-1, -1}}) DrawCorner(brush, frame, corner);
    }
}

void HoleFrames::DrawSide(Brush& brush, const Frame& frame, Vector2 outwards) const
{
    Bounds side = FramePart(frame, outwards);
    const Vector2 middle = side.Centre();
    float Vector2::*along = outwards.X == 0 ? &Vector2::X : &Vector2::Y;
    for (const Frame& other : Frames)
    {
        if (other.Lit.Contains(middle)) return;
        if (&other == &frame) continue;
        // Lit rectangles may overlap a little. A side neither reaches into one, nor lies over its neighbour's side.
        const bool comesFirst = other.Lit.Centre().*along < middle.*along;
        if (comesFirst && (other.Lit.Touches(side) || FramePart(other, outwards).Touches(side)))
            side.Min.*along = std::max(side.Min.*along, other.Lit.Max.*along);
        else if (other.Lit.Touches(side)) side.Max.*along = other.Lit.Min.*along;
    }
    if (side.IsEmpty()) return;
    constexpr float Seam = 1;  // units: the ends are soft, and would leave gaps
    side.Min.*along -= Seam, side.Max.*along += Seam;
    brush.Show(outwards.X == 0 ? *_top : *_right, side, {.FlipX = outwards.X < 0, .FlipY = outwards.Y < 0});
}

void HoleFrames::DrawCorner(Brush& brush, const Frame& frame, Vector2 outwards) const
{
    const Bounds corner = FramePart(frame, outwards);
    const Bounds around = Bounds::Around(corner.Centre(), corner.Size() * 1.1f);
    if (std::ranges::any_of(Frames, [&](const Frame& other) { return &other != &frame && other.Lit.Touches(around); }))
        return;
    brush.Show(*_corner, corner, {.FlipX = outwards.X < 0, .FlipY = outwards.Y < 0});
}

Bounds HoleFrames::LocalExtent() const
{
    Bounds all;
    for (const Frame& frame : Frames) all = all.With(FramePart(frame, {1, 1})).With(FramePart(frame, {-1, -1}));
    return all;
}

void HoleFrames::Fields(FieldList& f)
{
    Renderer::Fields(f);
    f("Right", _right)("Top", _top)("Corner", _corner);
}
