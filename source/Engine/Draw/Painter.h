#pragma once
#include "Engine/Base/Vector.h"
#include "Engine/Draw/Pictures/CompactBitmap.h"
#include <functional>
#include <memory>

struct Page;
using PageRef = std::shared_ptr<Page>;

// What is written to a page that a graphics card keeps: pixels, or a part of another such page.
struct PageUpdate
{
    PixelArea Place;
    Bitmap Pixels;
    std::optional<CompactBitmap> Compact = {};  // in place of the pixels
    PageRef From = nullptr;
    PixelArea Part = {};
};

// Pixels that triangles are cut from: a page of the atlas, or what a camera has drawn.
struct Page
{
    Page(int width, int height) : Pixels(width, height) {}
    Bitmap Pixels;                    // never written to, and so without memory, when a graphics card keeps the page
    std::vector<PageUpdate> Updates;  // which the card has not got yet, in their order
    bool HasWhite = false;            // a page of the atlas, good for solid shapes too
    bool IsFinal = false;             // one large picture that never changes
    std::function<void(Bitmap)> Discard;  // frees its pixels beside the frames
};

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
    virtual bool KeepsPages() const { return false; }  // on a graphics card: the game itself then holds no copy
    virtual void Begin(PageRef target, const Colour& clear) = 0;  // none: the screen itself
    virtual void Draw(const PageRef& page, std::span<const Vertex> vertices, std::span<const int> corners) = 0;
    virtual void Upload(const PageRef&) {}  // ahead of the frame that first draws it
    virtual Bitmap Read() = 0;              // what has been drawn on the screen
    virtual void Show() {}                  // the frame is complete
};
