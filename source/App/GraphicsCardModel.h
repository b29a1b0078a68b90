#pragma once
#include "App/NoPainter.h"
#include <set>

// Costs the game what a window does: it takes in all pages like a graphics card, and tells what that would hold.
class GraphicsCardModel : public NoPainter
{
public:
    bool KeepsPages() const override { return true; }
    void Draw(const PageRef& page, std::span<const Vertex>, std::span<const int>) override { Upload(page); }
    void Upload(const PageRef& page) override;
    double Megabytes() const;  // now

private:
    std::set<std::weak_ptr<Page>, std::owner_less<>> _uploaded;
};
