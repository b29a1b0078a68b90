#pragma once
#include "Engine/Base/Vector.h"

class Rectangle;
class SceneObject;

// The pixels that a part of an object covers, whether it lies on the screen itself or is seen through a camera.
Bounds ToScreen(const SceneObject& object, const Bounds& inside);

// Moves a bubble that covers some pixels up or down until it does not: up where there is room, since the finger and
// the pointing hand come from below. The bubble is anchored at the middle of its canvas.
void MoveClearOf(Rectangle& bubble, const Bounds& pixels);
