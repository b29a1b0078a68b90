#pragma once
#include "Engine/Scene/Scene.h"

enum class HitShape { Rectangle, Circle };

// Makes a world object touchable, with its own place, turn and scale.
class HitArea : public Component
{
public:
    HitShape Shape = HitShape::Rectangle;
    Vector2 Centre, Size{1, 1};                                 // a circle is as wide as its size

    bool Contains(Vector2 world) const;
    void Fields(FieldList& f) override;
};
