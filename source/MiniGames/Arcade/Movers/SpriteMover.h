#pragma once
#include "Engine/Scene/Scene.h"

// Scrolls its object's tiled sprite in place from the start of the first run, whatever becomes of it.
class SpriteMover : public Component
{
public:
    float Speed = 10;  // pictures a second
    Vector2 Direction;

    void Started() override;
    void Fields(FieldList& f) override { f.FIELDS(Speed, Direction); }
};
