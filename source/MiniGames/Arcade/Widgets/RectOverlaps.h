#pragma once
#include "Engine/Interface/Rectangle.h"
#include "Engine/Scene/Scene.h"

// For two rectangles of one parent, each with its pivot in its lower left corner. Touching edges do not overlap.
inline bool RectOverlaps(const Rectangle& a, const Rectangle& b)
{
    const Vector3 apart = b.Owner().LocalPosition() - a.Owner().LocalPosition();
    return -b.Size().X < apart.X && apart.X < a.Size().X && -b.Size().Y < apart.Y && apart.Y < a.Size().Y;
}
