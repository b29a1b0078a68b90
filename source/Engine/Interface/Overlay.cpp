#include "Engine/Interface/Overlay.h"

Bounds Overlay::PlaceOf(const OverlayHole& hole) const
{
    Bounds at = hole.At;
    if (hole.Target)
    {
        const Bounds inside = hole.Target->Inside();
        const Transform &from = hole.Target->Owner().World(), &here = Owner().World();
        const Vector2 a = here.Undo(from.Apply(Vector3(inside.Min))), b = here.Undo(from.Apply(Vector3(inside.Max)));
        at = Bounds{a, a}.With({b, b});
    }
    return {at.Min - hole.Margin, at.Max + hole.Margin};
}

void Overlay::Draw(Brush& brush)
{
    std::vector<Bounds> dark{LocalExtent()};
    for (const OverlayHole& hole : Holes)
    {
        const Bounds at = PlaceOf(hole);
        std::vector<Bounds> rest;
        for (const Bounds& part : dark)  // what is left of each around the hole
        {
            const Bounds cut = part.Common(at);
            if (cut.IsEmpty())
            {
                rest.push_back(part);
                continue;
            }
            const Bounds below{part.Min, {part.Max.X, cut.Min.Y}}, above{{part.Min.X, cut.Max.Y}, part.Max};
            const Bounds left{{part.Min.X, cut.Min.Y}, {cut.Min.X, cut.Max.Y}};
            const Bounds right{{cut.Max.X, cut.Min.Y}, {part.Max.X, cut.Max.Y}};
            for (const Bounds& side : {below, above, left, right})
                if (!side.IsEmpty()) rest.push_back(side);
        }
        dark = std::move(rest);
    }
    for (const Bounds& part : dark) brush.Rectangle(part, White);
    for (const OverlayHole& hole : Holes)
    {
        PictureStyle style{.Mode = hole.Mode,
            .BorderScale = hole.BorderScale,
            .Fill = hole.Fill,
            .Filled = hole.Filled,
            .Inverted = true};
        if (hole.Shape) brush.Show(*hole.Shape, PlaceOf(hole), style);
        style.Rest = true;
        if (hole.Fill != FillMode::None) brush.FilledRectangle(PlaceOf(hole), style);
    }
}

Bounds Overlay::LocalExtent() const
{
    const auto* rectangle = Owner().Find<Rectangle>();
    return rectangle ? rectangle->Inside() : Bounds{};
}

bool Overlay::Touches(Vector2 inside) const
{
    return LocalExtent().Contains(inside) && std::ranges::none_of(Holes, [&](const OverlayHole& hole) {
        return hole.LetsThrough && PlaceOf(hole).Contains(inside);
    });
}
