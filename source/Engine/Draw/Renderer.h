#pragma once
#include "Engine/Base/Colour.h"
#include "Engine/Data/Names.h"
#include "Engine/Draw/DrawPart.h"
#include "Engine/Draw/Placement.h"
#include "Engine/Scene/Scene.h"

class Brush;
class Camera;

enum class MaskMode : uint8_t { Ignored, Outside };  // Outside: hidden where a Mask lies
const NameTable& NamesOf(MaskMode);

// Anything that is seen. Drawn by camera, layer, order, depth, and last by its place in the tree.
class Renderer : public DrawPart
{
public:
    Renderer() : DrawPart(Kind::Renderer) {}
    std::string Layer;  // a name of the list of layers; empty: its canvas's, else the first
    int Order = 0;
    MaskMode Masks = MaskMode::Ignored;
    Colour Tint;          // multiplied with the picture's colours
    Colour Glow = Clear;  // added to them
    bool Grey = false;    // the look of locked things

    virtual void Draw(Brush& brush) = 0;
    virtual void Expect(Brush&) {}  // shows the brush the pictures that will be drawn; also inside a template
    virtual Bounds LocalExtent() const { return {}; }  // around the object's own place
    virtual bool IsSolid() const { return false; }     // nothing shines through anywhere in that extent
    Bounds Extent() const;                             // in the world

    void Fields(FieldList& f) override;
};

// How everything below an object is drawn.
struct DrawState
{
    float Opacity = 1;
    Bounds Clip{{-1e9f, -1e9f}, {1e9f, 1e9f}};  // in pixels of the screen
    const Camera* Through = nullptr;            // only this camera; none: all
    bool OnScreen = false;                      // world places are pixels, drawn after all cameras
    std::string Layer;                          // for renderers that name no layer
    int Order = 0;                              // added to theirs
};

// A component that changes the drawing of its object and all below: canvases, groups, scroll views.
class DrawGroup : public DrawPart
{
public:
    DrawGroup() : DrawPart(Kind::Group) {}
    // The place turns local places into pixels, through the main camera when the group stands in the world.
    virtual void Enter(DrawState& state, const Placement& place) const = 0;
};

// Hides what is drawn only outside masks: an upright rectangle, 1 × 1 unit at scale 1.
class Mask : public DrawPart
{
public:
    Mask() : DrawPart(Kind::Mask) {}
};
