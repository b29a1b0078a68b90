#pragma once
#include "Engine/Motion/Tween.h"

// Reads and writes one property of a scene object; rotations are the Z of the vector.
class SceneProperty
{
public:
    SceneProperty(SceneObject& object, Property which);
    Vector3 Get() const;
    void Set(Vector3 value, Axes only = Axes::All) const;       // the other axes stay as they are now

private:
    SceneObject& _object;
    ISlides* _slides = nullptr;
    Property _which;
};
