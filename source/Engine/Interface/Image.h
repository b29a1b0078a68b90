#pragma once
#include "Engine/Draw/Brush.h"
#include "Engine/Interface/PointerEvents.h"
#include "Engine/Interface/Rectangle.h"

// A picture on a rectangle; without a picture a plain field of its tint.
class Image : public Renderer, public IFills, public IShowsPicture, public ITouchable
{
public:
    PictureRef Shown;
    DrawMode Mode = DrawMode::Sliced;  // a picture without borders is just stretched
    float BorderScale = 1;             // of a sliced picture's borders, of a tiled one's tiles
    FillMode Fill = FillMode::None;
    float Filled = 1;
    bool KeepAspect = false;  // as large as fits
    bool Covers = false;      // keeps its proportions and fills all: what is too much is cut off, away from the pivot
    bool Endless = false;     // goes on to both edges of the screen, however wide: see PictureStyle
    bool FlipX = false, FlipY = false;
    bool Directed = false;  // points somewhere, as an arrow does: flipped where its rectangle is mirrored
    bool Hollow = false;
    bool TakesPointer = true;

    void Draw(Brush& brush) override;
    void Expect(Brush& brush) override { Draw(brush); }
    Bounds LocalExtent() const override;
    Bounds WholePicture() const;  // also what is cut off when it covers
    bool IsSolid() const override;
    bool Touches(Vector2 inside) const override;
    FillMode ShownFill() const;  // from the side on which it begins, also where it is mirrored
    float FillLevel() const override { return Filled; }
    PictureRef& ShownPicture() override { return Shown; }
    void FillTo(float level) override { Filled = level; }
    void Fields(FieldList& f) override;

private:
    PictureStyle StyleOn(const Rectangle& rectangle) const;
};
