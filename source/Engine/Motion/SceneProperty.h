#pragma once
#include "Engine/Motion/Tween.h"
#include <array>

class Renderer;

// Reads and writes one property of a scene object, whatever its kind, as up to four numbers: the axes of a place or
// scale, the Z of a rotation, the four parts of a colour, the first one for a level.
class SceneProperty
{
public:
    using Parts = std::array<float, 4>;

    SceneProperty(SceneObject& object, Property which);  // throws when the object has no such property
    Parts Get() const;
    void Set(Parts value, Axes only = Axes::All) const;  // the other axes stay as they are now

    Vector3 GetVector() const;
    void SetVector(Vector3 value, Axes only = Axes::All) const { Set({value.X, value.Y, value.Z}, only); }

private:
    SceneObject& _object;
    Property _which;
    union
    {
        ISlides* _slides = nullptr;
        IFades* _fades;
        IFills* _fills;
        ICastsShadow* _shadow;
        Renderer* _renderer;
    };
};

// Rotations take the shorter way round, unless told otherwise.
Motion TweenProperty(
    SceneObject& target, Property which, SceneProperty::Parts to, double seconds, MotionOptions options);
