#pragma once
#include "Engine/Draw/Picture.h"
#include "Engine/Draw/Placement.h"
#include "Engine/Scene/Scene.h"

class Screen;

// Looks at the world from its object's place. Several draw in their order.
class Camera : public Component
{
public:
    float HalfHeight = 10;                                      // of what is seen, in units
    int Order = 0;
    Colour Background = Clear;

    void Init(Screen& screen);
    Vector2 ToScreen(Vector3 world) const;
    Vector3 ToWorld(Vector2 pixel) const;
    void DrawInto(PictureRef picture);                          // none: the screen again
    Placement View() const;                                     // world places to pixels

    void Fields(FieldList& f) override;

private:
    Screen* _screen = nullptr;
    PictureRef _into;
};
