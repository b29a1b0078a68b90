#pragma once
#include "Engine/Data/Names.h"
#include "Engine/Draw/Renderer.h"
#include "Engine/Interface/PointerEvents.h"

enum class HitShape : uint8_t { Rectangle, Circle };
const NameTable& NamesOf(HitShape);

// Makes a world object touchable. Unseen itself, it has its place in the drawing order like a sprite.
class HitArea : public Renderer, public ITouchable
{
public:
    HitShape Shape = HitShape::Rectangle;
    Vector2 Centre, Size{1, 1};  // a circle is as wide as its size

    void Draw(Brush&) override {}
    Bounds LocalExtent() const override { return Bounds::Around(Centre, Size); }
    bool Touches(Vector2 inside) const override;
    void Fields(FieldList& f) override;
};
