#pragma once
#include "Engine/Base/Colour.h"
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Draw/Placement.h"
#include "Engine/Scene/Scene.h"

class Screen;

// Looks at the world from its object's place. Several draw in their order.
class Camera : public Component
{
public:
    float HalfHeight = 10;  // of what is seen, in units
    int Order = 0;
    Colour Background = Clear;  // of the screen, when it is the first

    Vector2 ToScreen(Vector3 world) const { return View()(world); }
    Vector3 ToWorld(Vector2 pixel) const { return View().Undo(pixel); }
    Placement View() const;                                            // world places to pixels
    void DrawInto(PictureRef picture) { _into = std::move(picture); }  // of Screen::NewPicture; none: the screen again
    const PictureRef& Into() const { return _into; }

    void OnEnabled() override;
    void OnDisabled() override;
    void Fields(FieldList& f) override;

private:
    Service<Screen> _screen;
    PictureRef _into;
};
