#include "Engine/Interface/Shadow.h"
#include "Engine/Draw/Text.h"
#include "Engine/Interface/Image.h"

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
    f.FIELDS(Distance);
}
