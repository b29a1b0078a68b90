#pragma once
#include "Engine/Draw/Brush.h"

// A picture in the world, centred on its object.
class Sprite : public Renderer
{
public:
    PictureRef Shown;
    DrawMode Mode = DrawMode::Simple;
    Vector2 Size;               // in units; 0: the picture's longer side is one unit
    float BorderScale = 0.01f;  // units for one of the picture, when sliced or tiled
    bool FlipX = false, FlipY = false;
    Vector2 Scroll;        // moves a tiled picture, in pictures
    bool Endless = false;  // goes on to both edges of the screen, however wide: see PictureStyle

    void Draw(Brush& brush) override;
    void Expect(Brush& brush) override { Draw(brush); }
    Bounds LocalExtent() const override;
    void Fields(FieldList& f) override;
};
