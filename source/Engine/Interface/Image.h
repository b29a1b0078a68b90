#pragma once
#include "Engine/Draw/Brush.h"
#include "Engine/Interface/Rectangle.h"

// What may be touched: interface and world mix in drawing order.
struct ITouchable
{
    virtual bool Touches(Vector2 inside) const = 0;  // in units of its object
protected:
    ~ITouchable() = default;
};

// A picture on a rectangle; without a picture a plain field of its tint.
class Image : public Renderer, public IFills, public ITouchable
{
public:
    PictureRef Shown;
    DrawMode Mode = DrawMode::Sliced;  // a picture without borders is just stretched
    float BorderScale = 1;             // of a sliced picture's borders, of a tiled one's tiles
    FillMode Fill = FillMode::None;
    float Filled = 1;
    bool KeepAspect = false;  // as large as fits
    bool FlipX = false, FlipY = false;
    bool Hollow = false;
    bool TakesPointer = true;

    void Draw(Brush& brush) override;
    Bounds LocalExtent() const override;
    bool Touches(Vector2 inside) const override;
    float FillLevel() const override { return Filled; }
    void FillTo(float level) override { Filled = level; }
    void Fields(FieldList& f) override;
};

// A darker copy behind the image or text that follows it on the same object.
class Shadow : public Renderer
{
public:
    Vector2 Distance{0, -4};  // in units

    Shadow() { Tint = {0, 0, 0, 0.35f}; }
    void Draw(Brush& brush) override;
    Bounds LocalExtent() const override;
    void Fields(FieldList& f) override;
};
