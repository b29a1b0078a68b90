#include "Engine/Interface/Image.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Text.h"

void Image::Draw(Brush& brush)
{
    const Bounds at = LocalExtent();
    if (at.IsEmpty()) return;
    if (!Shown) return brush.Rectangle(at, White);
    float borders = BorderScale;  // a low one is the whole picture made smaller: its colours
    if (Mode == DrawMode::Sliced) borders = std::min(borders, at.Size().Y / Shown->Size.Y);  // run on from edge to edge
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
    f("Shown", Shown)("Mode", Mode)("BorderScale", BorderScale)("Fill", Fill)("Filled", Filled)(
        "KeepAspect", KeepAspect)("FlipX", FlipX)("FlipY", FlipY)("Hollow", Hollow)("TakesPointer", TakesPointer);
}

namespace
{
Renderer* Caster(const Shadow& shadow)
{
    for (Renderer* renderer : shadow.Owner().All<Renderer>())
        if (renderer->IsActive() && (dynamic_cast<Image*>(renderer) || dynamic_cast<Text*>(renderer))) return renderer;
    return nullptr;
}
}  // namespace

void Shadow::Draw(Brush& brush)
{
    Renderer* caster = Caster(*this);
    if (!caster) return;
    brush.MoveBy(Distance);
    caster->Draw(brush);
}

Bounds Shadow::LocalExtent() const
{
    const Renderer* caster = Caster(*this);
    if (!caster) return {};
    const Bounds at = caster->LocalExtent();
    return {at.Min + Distance, at.Max + Distance};
}

void Shadow::Fields(FieldList& f)
{
    Renderer::Fields(f);
    f("Distance", Distance);
}
