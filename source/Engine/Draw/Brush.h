#pragma once
#include "Engine/Draw/Painter.h"
#include "Engine/Draw/Picture.h"
#include "Engine/Draw/Renderer.h"

enum class FillMode : uint8_t { None, FromLeft, FromRight, FromBottom, FromTop, Around };   // Around: clockwise from the top

struct PictureStyle
{
    DrawMode Mode = DrawMode::Simple;
    float BorderScale = 1;                                      // units of the object for one of the picture
    FillMode Fill = FillMode::None;
    float Filled = 1;                                           // from 0 to 1
    bool FlipX = false, FlipY = false;
    bool Hollow = false;                                        // sliced without its middle
    Vector2 Scroll;                                             // in pictures
};

// What a renderer draws with. It takes places of the object; tint, glow, opacity, masks and clipping are applied.
class Brush
{
public:
    const Placement& Place() const { return _place; }
    void MoveBy(Vector2 distance) { _place.Place = _place(distance); }          // what is drawn next
    Colour Tint;                                                // the renderer's, with the opacity of its groups
    Colour Glow = Clear;
    bool Grey = false;

    void Show(const Picture& picture, const Bounds& at, const PictureStyle& style = {});
    void Rectangle(const Bounds& at, const Colour& colour);
    void Strip(std::span<const Vector2> edges, std::span<const Colour> colours);     // pairs: left and right of a band

private:
    friend class Screen;
    friend class Text;
    Placement _place;
};
