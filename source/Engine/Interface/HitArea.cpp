#include "Engine/Interface/HitArea.h"
#include "Engine/Data/EnumTable.h"

const NameTable& NamesOf(HitShape) { return EnumTable<HitShape>(); }

bool HitArea::Touches(Vector2 inside) const
{
    return Shape == HitShape::Circle ? (inside - Centre).Length() * 2 < Size.X : LocalExtent().Contains(inside);
}

void HitArea::Fields(FieldList& f)
{
    Renderer::Fields(f);
    f.FIELDS(Shape, Centre, Size);
}
