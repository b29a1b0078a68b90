#include "Engine/Interface/Image.h"
#include "Engine/Data/Assets.h"

void Image::Draw(Brush& brush)
{
    const Bounds at = LocalExtent();
    if (at.IsEmpty()) return;
    if (!Shown) return brush.Rectangle(at, White);
    // A low one is the whole picture made smaller: its colours run on from edge to edge.
    float borders = Mode == DrawMode::Sliced ? std::min(BorderScale, at.Size().Y / Shown->Size.Y) : BorderScale;
    brush.Show(*Shown, at,
        {.Mode = Mode,
            .BorderScale = borders,
            .Fill = Fill,
            .Filled = Filled,
            .FlipX = FlipX,
            .FlipY = FlipY,
            .Hollow = Hollow,
            .Scroll = {}});
}

Bounds Image::LocalExtent() const
{
    const auto* rectangle = Owner().Find<Rectangle>();
    if (!rectangle) return {};
    const Bounds all = rectangle->Inside();
    if (!KeepAspect || !Shown || Shown->Size.X <= 0 || Shown->Size.Y <= 0) return all;
    const float scale = std::min(all.Size().X / Shown->Size.X, all.Size().Y / Shown->Size.Y);
    return Bounds::Around(all.Centre(), Shown->Size * scale);
}

bool Image::Touches(Vector2 inside) const { return TakesPointer && Owner().Get<Rectangle>().Inside().Contains(inside); }

void Image::Fields(FieldList& f)
{
    Renderer::Fields(f);
    f("Shown", Shown)("Mode", Mode)("BorderScale", BorderScale)("Fill", Fill)("Filled", Filled);
    f("KeepAspect", KeepAspect)("FlipX", FlipX)("FlipY", FlipY)("Hollow", Hollow)("TakesPointer", TakesPointer);
}
