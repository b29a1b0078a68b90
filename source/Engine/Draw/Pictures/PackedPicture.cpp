#include "Engine/Draw/Pictures/PackedPicture.h"
#include <utility>

float PackedPicture::Shadow::Outset() const
{
    return Blur > 0 ? std::ceil(Blur * 1.5f + std::max(std::abs(Offset.X), std::abs(Offset.Y))) : 0;
}

// Half steps between sizes keep the texels finer than the pixels, but never twice as fine: smooth and sharp.
PackedPicture::Level& PackedPicture::At(float pixelsPerUnit, PictureLook look) const
{
    if (std::exchange(_moves, _atlas->Moves()) != _atlas->Moves()) _levels.clear();
    const float usual = _atlas->UsualScale();
    if (std::exchange(_usual, usual) != usual) KeepSizesInSight();
    const float steps = std::ceil(2 * std::log2(std::clamp(pixelsPerUnit, 1e-3f, Largest()) / usual) - 0.1f);
    const float scale = std::min(usual * std::exp2(steps / 2), Largest());
    for (Level& level : _levels)
        if (level.Scale == scale && level.Look == look) return level;
    return _levels.emplace_back(scale, look);
}

// While the window is resized, what was made for its old size stands in.
void PackedPicture::KeepSizesInSight() const
{
    std::erase_if(
        _levels, [&](const Level& level) { return !level.WasShown() || level.Pixels->Used + 1 < _atlas->Frame(); });
}

// A size seen only in passing, while something grows or shrinks, is made of its neighbour. One that lasts is made
// beside the frames; a picture that has no size at hand is missing until then.
Picture::Packed PackedPicture::Pack(float pixelsPerUnit, PictureLook look) const
{
    Level* level = &At(pixelsPerUnit, look);
    uint64_t frame = _atlas->Frame();
    if (!level->IsPacked() && !_atlas->IsExact)
    {
        uint64_t last = std::exchange(level->Asked, frame);
        if (last != frame) level->Frames = last + 1 == frame ? level->Frames + 1 : 1;
        if (Level* near = Nearest(*level))
        {
            if (level->Frames >= 12) Begin(*level);
            level = near;
        }
    }
    if (!level->IsPacked() && !_atlas->IsExact && !PrepareToPack(*level))
    {
        level = Nearest(*level, &Level::WasShown);  // stays until there is memory for another size
        if (!level) return {};
    }
    if (!level->IsPacked()) Make(*level);
    level->Pixels->Used = frame;
    return {level->Pixels, level->Scale, level->Outset};
}

// Orders what is missing, and is false until that has come.
bool PackedPicture::PrepareToPack(Level& level) const
{
    if (!level.IsAvailable())
    {
        Begin(level);
        _atlas->Missing.push_back(level.Pending);
        return false;
    }
    const Cut cut = CutOf(level);
    return cut.IsLarge() || _atlas->MakeRoomFor(cut.Height + 2 * cut.Outset);
}

void PackedPicture::Expect(float pixelsPerUnit, PictureLook look) const
{
    Level& level = At(pixelsPerUnit, look);
    if (!level.IsPacked() && !_atlas->IsExact) Begin(level);
}

void PackedPicture::ReleaseUnseen() const
{
    std::erase_if(_levels, [&](const Level& level) {
        const uint64_t wanted = level.WasShown() ? level.Pixels->Used : level.Asked;
        return wanted > 0 && _atlas->IsForgotten(wanted);
    });
}

// What has never been shown begins sharp: a size that was only expected may not be much smaller than the wanted one.
PackedPicture::Level* PackedPicture::Nearest(const Level& wanted, bool (Level::*isUsable)() const) const
{
    constexpr float Smallest = 0.6f;  // of the wanted size
    auto distance = [&](const Level& level) { return std::abs(std::log2(level.Scale / wanted.Scale)); };
    Level* near = nullptr;
    for (Level& level : _levels)
        if (level.Look == wanted.Look && (level.*isUsable)() &&
            (level.WasShown() || level.Scale >= wanted.Scale * Smallest) &&
            (!near || distance(level) < distance(*near)))
            near = &level;
    return near;
}

PackedPicture::Cut PackedPicture::CutOf(Level& level) const
{
    level.Outset = level.Look == PictureLook::Hole ? 1 : int(std::ceil(_shadow.Outset() * level.Scale));
    return {level.Look, level.Scale, std::max(1, int(Size.X * level.Scale + 0.5f)),
        std::max(1, int(Size.Y * level.Scale + 0.5f)), level.Outset, _shadow};
}

void PackedPicture::Begin(Level& level) const
{
    if (level.Pending) return;
    const Cut cut = CutOf(level);
    level.Pending = _atlas->Loader->Begin([cut, drawing = Drawing()] { return cut.Make(drawing); });
    if (cut.IsLarge()) level.Pixels = _atlas->AdoptLater(level.Pending);
}

void PackedPicture::Make(Level& level) const
{
    auto pending = std::exchange(level.Pending, nullptr);
    const Cut cut = CutOf(level);
    if (!pending) pending = std::make_shared<PendingBitmap>([&] { return cut.Make(Drawing()); });
    level.Pixels = cut.IsLarge() ? _atlas->Adopt(std::move(pending->Get())) : pending->PackInto(*_atlas);
    level.Frames = 0;
}

Bitmap PackedPicture::Cut::Make(const Source& drawing) const
{
    Bitmap bitmap = drawing(Width, Height);
    if (Look == PictureLook::Grey) bitmap = bitmap.Grey();
    if (Look == PictureLook::White || Look == PictureLook::Hole) bitmap = bitmap.Silhouette();
    if (Outset > 0) bitmap = Surrounded(bitmap);
    return Atlas::Framed(bitmap);
}

Bitmap PackedPicture::Cut::Surrounded(const Bitmap& bitmap) const
{
    Bitmap whole(bitmap.Width + 2 * Outset, bitmap.Height + 2 * Outset);
    if (Look == PictureLook::Plain || Look == PictureLook::Grey)
    {
        whole.Draw(bitmap, Outset + int(std::lround(Under.Offset.X * Scale)),
            Outset - int(std::lround(Under.Offset.Y * Scale)));
        whole.Blur(Under.Blur * Scale);
        for (uint32_t& pixel : whole.Pixels)
            pixel = ::Pack(Under.Tone.WithAlpha(Under.Tone.A * float(pixel >> 24) / 255));
    }
    whole.Draw(bitmap, Outset, Outset);
    if (Look == PictureLook::Hole)
        for (uint32_t& pixel : whole.Pixels) pixel = ~pixel;
    return whole;
}
