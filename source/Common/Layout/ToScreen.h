#pragma once
#include "Engine/Base/Vector.h"

class SceneObject;

// The pixels that a part of an object covers, whether it lies on the screen itself or is seen through a camera.
Bounds ToScreen(const SceneObject& object, const Bounds& inside);
