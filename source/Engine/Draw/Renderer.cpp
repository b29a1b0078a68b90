#include "Engine/Draw/Renderer.h"

Bounds Renderer::Extent() const { return Placement::Of(Owner().World()).Around(LocalExtent()); }

void Renderer::Fields(FieldList& f)
{
    f("Layer", Layer)("Order", Order)("Masks", Masks)("Tint", Tint)("Glow", Glow)("Grey", Grey);
}
