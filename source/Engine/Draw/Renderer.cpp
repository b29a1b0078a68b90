#include "Engine/Draw/Renderer.h"

Bounds Renderer::Extent() const { return Placement::Of(Owner().World()).Around(LocalExtent()); }

void Renderer::Fields(FieldList& f) { f.FIELDS(Layer, Order, Masks, Tint, Glow, Grey); }
