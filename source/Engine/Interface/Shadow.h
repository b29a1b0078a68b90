#pragma once
#include "Engine/Draw/Renderer.h"
#include "Engine/Motion/Moved.h"

// A darker copy behind the image or text that follows it on the same object.
class Shadow : public Renderer, public ICastsShadow
{
public:
    Vector2 Distance{0, -4};  // in units

    Shadow() { Tint = {0, 0, 0, 0.35f}; }
    Colour& ShadowTint() override { return Tint; }
    Vector2& ShadowDistance() override { return Distance; }
    void Draw(Brush& brush) override;
    Bounds LocalExtent() const override;
    void Fields(FieldList& f) override;
};
