#pragma once
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Rectangle.h"

// The sheet that a screen of the interface lies on: 1,080 units wide, as high as the screen. A screen wider than a
// phone gets a wider sheet, so that 1,920 units always fit in height. Without a camera it is drawn over everything,
// and world places on it are pixels. One inside another only changes the drawing order.
class Canvas : public DrawGroup
{
public:
    static constexpr float Width = 1080, LeastHeight = 1920;
    static float ScaleOn(Vector2 screen) { return std::min(screen.X / Width, screen.Y / LeastHeight); }

    Ref<Camera> Through;    // stands in the world, before this camera
    bool OwnOrder = false;  // inside another canvas: by Layer and Order below
    std::string Layer;
    int Order = 0;
    bool TakesPointer = true;

    float Scale() const;      // pixels a unit
    Bounds SafeArea() const;  // in units, around its own pivot
    bool IsRoot() const;
    void Fit();  // to the screen as it is now

    void Enter(DrawState& state, const Placement& place) const override;
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Service<Screen> _screen;
    Service<Layout> _layout;
};

// A pixel of the screen in units of the object, whether it stands on a canvas or in the world.
Vector2 ToInside(const SceneObject& object, Vector2 pixel);
