#pragma once
#include "Engine/Draw/Painter.h"

// Draws without any display, the same to the pixel on every machine.
class SoftPainter : public Painter
{
public:
    SoftPainter(int width, int height) : _screen(std::make_shared<Page>(width, height)), _target(_screen) {}

    int Width() const override { return _screen->Pixels.Width; }
    int Height() const override { return _screen->Pixels.Height; }
    void Begin(PageRef target, const Colour& clear) override;
    void Draw(const PageRef& page, std::span<const Vertex> vertices, std::span<const int> corners) override;
    Bitmap Read() override { return _screen->Pixels; }
    const Bitmap& Pixels() const { return _screen->Pixels; }

private:
    void Triangle(const Bitmap& from, const Vertex& a, const Vertex& b, const Vertex& c);
    PageRef _screen, _target;
};
