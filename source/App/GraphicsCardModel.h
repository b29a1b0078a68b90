#pragma once
#include "Engine/Draw/Painter.h"
#include <set>

// Costs the game what a window does: it takes in all pages like a graphics card, and tells what that would hold.
// No pixel is drawn.
class GraphicsCardModel : public Painter
{
public:
    int Width() const override { return 720; }
    int Height() const override { return 1280; }
    bool KeepsPages() const override { return true; }
    void Begin(PageRef, const Colour&) override {}
    void Draw(const PageRef& page, std::span<const Vertex>, std::span<const int>) override { Upload(page); }
    void Upload(const PageRef& page) override;
    Bitmap Read() override { return Bitmap(720, 1280); }
    double Megabytes() const;  // now

private:
    Bitmap _expanded;
    std::set<std::weak_ptr<Page>, std::owner_less<>> _uploaded;
};
