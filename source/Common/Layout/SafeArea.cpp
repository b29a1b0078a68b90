#include "Common/Layout/SafeArea.h"

void SafeArea::Fit()
{
    auto* canvas = Owner().FindInParents<Canvas>();
    auto* whole = canvas ? canvas->Owner().Find<Rectangle>() : nullptr;
    if (!whole) return;
    canvas->Fit();  // the screen may have changed in this frame
    Bounds safe = canvas->SafeArea(), all = whole->Inside();
    auto& own = Owner().Get<Rectangle>();
    Vector2 min = safe.Min - all.Min, max = safe.Max - all.Max;
    if (own.OffsetMin() == min && own.OffsetMax() == max) return;
    own.SetAnchors({0, 0}, {1, 1});
    own.SetOffsetMin(min);
    own.SetOffsetMax(max);
}
