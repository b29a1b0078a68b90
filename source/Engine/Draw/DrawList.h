#pragma once
#include "Engine/Draw/Pictures/Atlas.h"

struct Corner
{
    Vector2 Place;  // pixels from the lower left
    Vector2 Texel;
    uint32_t Colour;
};

// The triangles of a frame in drawing order. Keeps its memory from frame to frame.
class DrawList
{
public:
    void Clear();
    void Add(const PageRef& page, std::span<const Corner> polygon);  // convex; joins the call before when it can
    const PageRef& PageForWhite(Atlas& atlas) const;                 // for solid shapes: the current one when possible
    int DrawTo(Painter& painter, float height);                      // once; answers how many calls it took

private:
    struct Call
    {
        PageRef Page;
        size_t First;
    };
    std::vector<Vertex> _vertices;
    std::vector<int> _corners;
    std::vector<Call> _calls;
};
