#include "Engine/Draw/PackedPicture.h"
#include <utility>

float PackedPicture::Shadow::Outset() const
{
    return Blur > 0 ? std::ceil(Blur * 1.5f + std::max(std::abs(Offset.X), std::abs(Offset.Y))) : 0;
}

// Half steps between sizes keep the texels finer than the pixels, but never twice as fine: smooth and sharp.
// A size seen only in passing, while something grows or shrinks, is made of its neighbour.
Picture::Packed PackedPicture::Pack(float pixelsPerUnit, PictureLook look) const
{
    float usual = _atlas->UsualScale();
    if (std::exchange(_usual, usual) != usual) _levels.clear();
    int step = int(std::ceil(2 * std::log2(std::clamp(pixelsPerUnit, 1e-3f, Largest()) / usual) - 0.1f));
    Level* level = &At(step, look);
    uint64_t frame = _atlas->Frame();
    if (!level->IsPacked())
    {
        uint64_t last = std::exchange(level->Asked, frame);
        if (last != frame) level->Frames = last + 1 == frame ? level->Frames + 1 : 1;
        Level* near = _atlas->IsExact ? nullptr : Nearest(step, look);
        if (near && (level->Frames < 12 || !_atlas->TakeTurn())) level = near;
        else Make(*level);
    }
    level->Pixels->Used = frame;
    return {level->Pixels, level->Scale, level->Outset};
}

PackedPicture::Level& PackedPicture::At(int step, PictureLook look) const
{
    for (Level& level : _levels)
        if (level.Step == step && level.Look == look) return level;
    return _levels.emplace_back(step, look);
}

PackedPicture::Level* PackedPicture::Nearest(int step, PictureLook look) const
{
    Level* near = nullptr;
    for (Level& level : _levels)
        if (level.Look == look && level.IsPacked() &&
            (!near || std::abs(level.Step - step) < std::abs(near->Step - step)))
            near = &level;
    return near;
}

void PackedPicture::Make(Level& level) const
{
    level.Scale = std::min(_atlas->UsualScale() * std::exp2(float(level.Step) / 2), Largest());
    int width = std::max(1, int(Size.X * level.Scale + 0.5f));
    int height = std::max(1, int(Size.Y * level.Scale + 0.5f));
    Bitmap bitmap = Render(width, height);
    if (level.Look == PictureLook::Grey) bitmap = bitmap.Grey();
    if (level.Look == PictureLook::White || level.Look == PictureLook::Hole) bitmap = bitmap.Silhouette();

    level.Outset = level.Look == PictureLook::Hole ? 1 : int(std::ceil(_shadow.Outset() * level.Scale));
    if (level.Outset > 0) bitmap = Surrounded(bitmap, level);
    level.Pixels = _atlas->Add(bitmap);
    level.Frames = 0;
}

Bitmap PackedPicture::Surrounded(const Bitmap& bitmap, const Level& level) const
{
    int outset = level.Outset;
    Bitmap whole(bitmap.Width + 2 * outset, bitmap.Height + 2 * outset);
    if (level.Look == PictureLook::Plain || level.Look == PictureLook::Grey)
    {
        whole.Draw(bitmap, outset + int(std::lround(_shadow.Offset.X * level.Scale)),
            outset - int(std::lround(_shadow.Offset.Y * level.Scale)));
        whole.Blur(_shadow.Blur * level.Scale);
        for (uint32_t& pixel : whole.Pixels)
            pixel = ::Pack(_shadow.Tone.WithAlpha(_shadow.Tone.A * float(pixel >> 24) / 255));
    }
    whole.Draw(bitmap, outset, outset);
    if (level.Look == PictureLook::Hole)
        for (uint32_t& pixel : whole.Pixels) pixel = ~pixel;
    return whole;
}
