#pragma once
#include "Engine/Scene/Scene.h"

// A plate or a board on which one bread can rest.
class BreadPlace : public Component
{
public:
    bool Occupied = false;

    Vector3 Position() const { return Owner().Position(); }
    void Clear() { Occupied = false; }
};
