#pragma once
#include "Engine/Draw/Painter.h"
#include <set>

// For measurements: pictures and letters are made and packed as for a window, and no pixel is drawn.
class NoPainter : public Painter
{
public:
    int Width() const override { return 720; }
    int Height() const override { return 1280; }
    void Begin(PageRef, const Colour&) override {}
    void Draw(const PageRef&, std::span<const Vertex>, std::span<const int>) override {}
    Bitmap Read() override { return Bitmap(720, 1280); }
};

// As with a graphics card, which is handed all pages.
class CardModel : public NoPainter
{
public:
    bool KeepsPages() const override { return true; }
    void Draw(const PageRef& page, std::span<const Vertex>, std::span<const int>) override { Upload(page); }
    void Upload(const PageRef& page) override;
    double Megabytes() const;  // what the card would hold now

private:
    std::set<std::weak_ptr<Page>, std::owner_less<>> _uploaded;
};
