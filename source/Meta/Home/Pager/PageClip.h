#pragma once
#include "Engine/Draw/Renderer.h"
#include "Engine/Interface/Rectangle.h"

// Keeps what a page draws beyond its edges off the pages beside it.
class PageClip : public DrawGroup
{
public:
    void Enter(DrawState& state, const Placement& place) const override
    {
        state.Clip = state.Clip.Common(place.Around(Owner().Get<Rectangle>().Inside()));
    }
};
