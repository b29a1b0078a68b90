#pragma once
#include "Engine/Base/Vector.h"
#include "Engine/Draw/Pictures/Atlas.h"
#include <string>

struct Borders
{
    float Left = 0, Bottom = 0, Right = 0, Top = 0;
    void Fields(auto& f) { f("Left", Left)("Bottom", Bottom)("Right", Right)("Top", Top); }
};

enum class PictureLook : uint8_t {
    Plain,
    Grey,
    White,  // its silhouette, for glowing
    Hole    // white where it is clear
};

// A picture by its address; its pixels are decoded and packed when it is first drawn, in the size it is seen in.
//
// An address is a file below assets/pictures or assets without its ending ("kit/panel", "shop/awning"), or the code
// point of a figure of the art package ("1f34e"). "+shadow" after it lets the picture cast a soft shadow; "+contour"
// does so too and draws a thin line around it, in the dark of its own hue. An SVG may
// say more in its first tag: data-borders="left bottom right top" for slicing, data-shadow="x y blur #colour",
// data-pixels="128" to be made no larger than that: for glows and smoke. It may hold other drawings (SvgText.h).
class Picture
{
public:
    virtual ~Picture() = default;
    std::string Address;
    Vector2 Size;    // of a bitmap in pixels, of an SVG its own units
    Borders Slices;  // what is not stretched when it is sliced

    struct Packed
    {
        PatchRef Pixels;  // none while they are being made
        float Scale;      // texels for one unit of the picture
        int Outset;       // texels around the picture, for its shadow
    };
    virtual Packed Pack(float pixelsPerUnit, PictureLook look) const = 0;
    virtual void Expect(float, PictureLook) const {}  // will soon be packed so: begins to make it beside the frames
    virtual void ReleaseUnseen() const {}             // frees the sizes that have not been wanted for minutes
};
using PictureRef = std::shared_ptr<const Picture>;
