#include "Common/Tutorial/MoveClearOf.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Scene/Scene.h"

void MoveClearOf(Rectangle& bubble, const Bounds& pixels)
{
    constexpr float AboveTarget = 60, BelowTarget = 340;  // units; below it is the hand
    constexpr float AboveBottom = 30, BelowTop = 200;     // on top of the bubble sits the bird
    const Canvas& canvas = *bubble.Owner().FindInParents<Canvas>();
    const Bounds target{ToInside(canvas.Owner(), pixels.Min), ToInside(canvas.Owner(), pixels.Max)};
    const Bounds safe = canvas.SafeArea();
    const float half = bubble.Size().Y / 2, above = target.Max.Y + AboveTarget + half,
                below = target.Min.Y - BelowTarget - half;
    Vector2 place = bubble.AnchoredPosition();
    if (place.Y >= above || place.Y <= below) return;
    place.Y = above + half + BelowTop <= safe.Max.Y ? above : std::max(below, safe.Min.Y + AboveBottom + half);
    bubble.SetAnchoredPosition(place);
}
