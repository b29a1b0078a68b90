#include "Engine/Draw/Sprite.h"
#include "Engine/Data/Assets.h"

Bounds Sprite::LocalExtent() const
{
    if (Size.X > 0 && Size.Y > 0) return Bounds::Around({}, Size);
    if (!Shown) return {};
    return Bounds::Around({}, Shown->Size / std::max(Shown->Size.X, Shown->Size.Y));
}

void Sprite::Draw(Brush& brush)
{
    if (!Shown) return;
    brush.Show(*Shown, LocalExtent(),
        {.Mode = Mode,
            .BorderScale = BorderScale,
            .FlipX = FlipX,
            .FlipY = FlipY,
            .MayGlow = true,
            .Scroll = Scroll,
            .Endless = Endless});
}

void Sprite::Fields(FieldList& f)
{
    Renderer::Fields(f);
    f.FIELDS(Shown, Mode, Size, BorderScale, FlipX, FlipY, Scroll, Endless);
}
