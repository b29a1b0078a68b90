#pragma once
#include "Engine/Interface/Image.h"

// A hole in the dark, in the shape of a picture.
struct OverlayHole
{
    Ref<Rectangle> Target;  // followed while it lives
    Bounds At;              // in units of the overlay, when there is no target
    Vector2 Margin;         // larger than the target by this on every side
    PictureRef Shape;       // none: a rectangle
    DrawMode Mode = DrawMode::Sliced;
    float BorderScale = 1;
    FillMode Fill = FillMode::None;
    float Filled = 1;         // the rest of it stays dark
    bool LetsThrough = true;  // else it catches the pointer like the dark around it
};

// Darkens everything beneath but for its holes.
class Overlay : public Renderer, public ITouchable
{
public:
    std::vector<OverlayHole> Holes;

    Overlay() { Tint = {0.03f, 0.09f, 0.2f, 0.72f}; }
    void Draw(Brush& brush) override;
    Bounds LocalExtent() const override;
    bool Touches(Vector2 inside) const override;

private:
    Bounds PlaceOf(const OverlayHole& hole) const;
};
