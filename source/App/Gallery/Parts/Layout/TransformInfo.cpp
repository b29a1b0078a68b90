#include "App/Gallery/Parts/Layout/TransformInfo.h"

TransformInfo TransformInfo::Of(const Rectangle& r)
{
    return {r.AnchorMin(), r.AnchorMax(), r.AnchoredPosition(), r.SizeDelta(), r.Owner().LocalScale(),
        r.Owner().Rotation()};
}

void TransformInfo::ApplyTo(Rectangle& rectangle) const
{
    rectangle.SetAnchors(AnchorMin, AnchorMax);
    rectangle.SetAnchoredPosition(AnchoredPosition);
    rectangle.SetSizeDelta(SizeDelta);
    rectangle.Owner().SetRotation(Rotation);
    rectangle.Owner().SetLocalScale(Scale);
}
