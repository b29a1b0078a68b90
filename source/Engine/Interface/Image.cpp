#include "Engine/Interface/Image.h"
#include "Engine/Data/Assets.h"

void Image::Draw(Brush& brush)
{
    const Bounds at = LocalExtent();
    if (at.IsEmpty()) return;
    if (!Shown && Fill == FillMode::None) return brush.Rectangle(Endless ? brush.Widened(at, at.Size().X) : at, White);
    const auto& rectangle = Owner().Get<Rectangle>();
    if (!Shown) return brush.FilledRectangle(at, StyleOn(rectangle));
    if (!Covers) return brush.Show(*Shown, at, StyleOn(rectangle));

    brush.ClipTo(at);
    brush.Show(*Shown, WholePicture(), StyleOn(rectangle));
}

Bounds Image::WholePicture() const
{
    const Bounds at = LocalExtent();
    if (!Covers) return at;
    const Vector2 size = Shown->Size * std::max(at.Size().X / Shown->Size.X, at.Size().Y / Shown->Size.Y);
    const Vector2 pivot = Owner().Get<Rectangle>().ShownPivot();
    return {-size * pivot, size - size * pivot};
}

PictureStyle Image::StyleOn(const Rectangle& rectangle) const
{
    PictureStyle style;
    style.Mode = Mode;
    style.BorderScale = BorderScale;
    style.Fill = ShownFill();
    style.Filled = Filled;
    style.FlipX = FlipX != (Directed && rectangle.IsMirroredInside());
    style.FlipY = FlipY;
    style.Hollow = Hollow;
    style.Endless = Endless;
    if (!Shown || Mode != DrawMode::Sliced) return style;

    // Without borders it is made in the size it is seen in. A low one with borders is the whole picture made smaller:
    // its colours run on from edge to edge.
    const Borders& slices = Shown->Slices;
    if (slices.Left + slices.Right + slices.Top + slices.Bottom == 0) style.Mode = DrawMode::Simple;
    else style.BorderScale = std::min(BorderScale, LocalExtent().Size().Y / Shown->Size.Y);
    return style;
}

FillMode Image::ShownFill() const
{
    if (!Owner().Get<Rectangle>().IsMirroredInside()) return Fill;
    return Fill == FillMode::FromLeft ? FillMode::FromRight : Fill == FillMode::FromRight ? FillMode::FromLeft : Fill;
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

bool Image::IsSolid() const { return !Shown && Tint.A >= 1 && Fill == FillMode::None && Masks == MaskMode::Ignored; }

bool Image::Touches(Vector2 inside) const { return TakesPointer && Owner().Get<Rectangle>().Inside().Contains(inside); }

void Image::Fields(FieldList& f)
{
    Renderer::Fields(f);
    f.FIELDS(Shown, Mode, BorderScale, Fill, Filled, KeepAspect, FlipX, FlipY, Hollow, TakesPointer, Covers, Directed,
        Endless);
}
