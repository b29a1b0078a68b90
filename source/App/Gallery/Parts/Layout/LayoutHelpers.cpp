#include "App/Gallery/Parts/Layout/LayoutHelpers.h"

Motion DOMoveX(Rectangle& rectangle, float endValue, double seconds, bool snapping, bool unscaled)
{
    return Slide(rectangle.Owner(), {endValue, 0}, seconds, {.Only = Axes::X, .Unscaled = unscaled, .Whole = snapping});
}

Task<> WaitUntilDeactivation(Component& component)
{
    co_await WaitUntil([&] { return !component.Exists() || !component.IsActive(); });
}
