#include "Engine/Interface/ShadowClip.h"
#include "Engine/Interface/Shadow.h"
#include "Engine/Motion/Fields.h"

void ShadowClip::Show(SceneObject* target, double place)
{
    if (!target) return;
    if (!_before) _before = ValuesOf(*target);
    const float share = float(Curve.At(Length > 0 ? std::min(place / Length, 1.0) : 1));
    auto& shadow = target->Get<Shadow>();
    if (Tint) shadow.Tint = Lerp(_before->Tint, *Tint, std::clamp(share, 0.0f, 1.0f));
    if (Distance) shadow.Distance = Lerp(_before->Distance, *Distance, share);
}

void ShadowClip::Stop()
{
    if (Restores && _before && Bound()) Apply(*_before, *Bound());
}

ShadowClip::Values ShadowClip::ValuesOf(const SceneObject& target)
{
    return {target.Get<Shadow>().Tint, target.Get<Shadow>().Distance};
}

void ShadowClip::Apply(const Values& values, SceneObject& target)
{
    target.Get<Shadow>().Tint = values.Tint;
    target.Get<Shadow>().Distance = values.Distance;
}

void ShadowClip::Fields(FieldList& f)
{
    TimelineClip::Fields(f);
    f.FIELDS(Tint, Distance, Curve, Restores);
}
