#pragma once
#include "Engine/Scene/Scene.h"

// What the walk over the scene stops at when a frame is drawn.
class DrawPart : public Component
{
public:
    enum class Kind : uint8_t { Renderer, Group, Mask };
    const Kind Is;

protected:
    explicit DrawPart(Kind is) : Is(is) {}
    DrawPart* AsDrawPart() final { return this; }
};
