#pragma once
#include "Engine/Base/Vector.h"
#include "Engine/Draw/Pictures/Bitmap.h"
#include <functional>
#include <memory>

// Pixels that triangles are cut from: a page of the atlas, or what a camera has drawn.
struct Page
{
    Page(int width, int height) : Pixels(width, height) {}
    Bitmap Pixels;
    PixelArea Changed;                    // not yet handed to the graphics card
    bool HasWhite = false;                // a page of the atlas, good for solid shapes too
    bool IsFinal = false;                 // one large picture that never changes
    std::function<void(Bitmap)> Discard;  // frees its pixels beside the frames

    // The graphics card has it as it is now. A final page then keeps only its size, not a second copy of its pixels.
    void MarkUploaded()
    {
        Changed = {};
        if (!IsFinal || Pixels.IsEmpty()) return;
        Bitmap spent;
        spent.Pixels.swap(Pixels.Pixels);
        if (Discard) Discard(std::move(spent));
    }
};
using PageRef = std::shared_ptr<Page>;

struct Vertex
{
    Vector2 Place;    // pixels from the upper left of the target
    uint32_t Colour;  // multiplied by its opacity; without opacity it is added
    Vector2 Texel;    // from 0 to 1 over the page
};

// Draws triangles. One implementation for the window, one of our own for pictures without any display.
class Painter
{
public:
    virtual ~Painter() = default;
    virtual int Width() const = 0;
    virtual int Height() const = 0;
    virtual void Begin(PageRef target, const Colour& clear) = 0;  // none: the screen itself
    virtual void Draw(const PageRef& page, std::span<const Vertex> vertices, std::span<const int> corners) = 0;
    virtual void Upload(const PageRef&) {}  // ahead of the frame that first draws it
    virtual Bitmap Read() = 0;              // what has been drawn on the screen
    virtual void Show() {}                  // the frame is complete
};
