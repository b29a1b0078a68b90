#pragma once
#include "Engine/Draw/Painter.h"
#include <set>

// For measurements: pictures and letters are made, packed and handed over as for a window, and no pixel is drawn.
class NoPainter : public Painter
{
public:
    int Width() const override { return 720; }
    int Height() const override { return 1280; }
    void Begin(PageRef, const Colour&) override {}
    void Draw(const PageRef& page, std::span<const Vertex>, std::span<const int>) override { Upload(page); }
    void Upload(const PageRef& page) override;
    Bitmap Read() override { return Bitmap(720, 1280); }

    double CardMegabytes() const;  // what a graphics card would hold now

private:
    std::set<std::weak_ptr<Page>, std::owner_less<>> _uploaded;
};
