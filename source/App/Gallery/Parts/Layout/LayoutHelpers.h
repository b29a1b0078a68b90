#pragma once
#include "Engine/Interface/Rectangle.h"
#include "Engine/Motion/Tween.h"

// Slides a rectangle sideways, to that distance from its anchors.
Motion DOMoveX(Rectangle& rectangle, float endValue, double seconds, bool snapping = false, bool unscaled = false);

// Ends at the first frame in which the component has gone, or is hidden or switched off.
Task<> WaitUntilDeactivation(Component& component);
