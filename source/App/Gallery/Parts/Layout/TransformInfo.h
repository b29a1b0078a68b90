#pragma once
#include "Engine/Interface/Rectangle.h"

// How a rectangle lies, to put it back later.
struct TransformInfo
{
    Vector2 AnchorMin, AnchorMax, AnchoredPosition, SizeDelta;
    Vector3 Scale;
    float Rotation = 0;  // degrees, in the world

    static TransformInfo Of(const Rectangle& rectangle);
    void ApplyTo(Rectangle& rectangle) const;
};
