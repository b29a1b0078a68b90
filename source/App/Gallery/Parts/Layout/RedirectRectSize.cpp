#include "App/Gallery/Parts/Layout/RedirectRectSize.h"

void RedirectRectSize::Copy()
{
    Vector2 size = Owner().Get<Rectangle>().SizeDelta();
    if (_targetRect && !(_targetRect->SizeDelta() == size)) _targetRect->SetSizeDelta(size);
}
