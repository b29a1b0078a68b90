#pragma once
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Draw/Renderer.h"
#include <vector>

// Draws a glowing frame around lit rectangles. Rectangles that touch get one frame around them all.
class HoleFrames : public Renderer
{
public:
    struct Frame
    {
        Bounds Lit;
        float Width = 0;
    };
    std::vector<Frame> Frames;

    void Draw(Brush& brush) override;
    Bounds LocalExtent() const override;
    void Fields(FieldList& f) override;

private:
    void DrawSide(Brush& brush, const Frame& frame, Vector2 outwards) const;
    void DrawCorner(Brush& brush, const Frame& frame, Vector2 outwards) const;

    PictureRef _right, _top, _corner;  // the corner is the upper right one; the other parts are these, mirrored
};
