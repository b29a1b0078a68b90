#pragma once
#include "Engine/Draw/Painter.h"

// For measurements: pictures and letters are made and packed, and no pixel is drawn.
class NoPainter : public Painter
{
public:
    int Width() const override { return 720; }
    int Height() const override { return 1280; }
    void Begin(PageRef, const Colour&) override {}
    void Draw(const PageRef&, std::span<const Vertex>, std::span<const int>) override {}
    Bitmap Read() override { return Bitmap(720, 1280); }
};
