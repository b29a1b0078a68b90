/*
 * Counts the memory that uploaded pages would take on a graphics card, without drawing.
 */
#include "App/NoPainter.h"

void NoPainter::Upload(const PageRef& page)
{
    page->MarkUploaded();
    if (_uploaded.contains(page)) return;
    std::erase_if(_uploaded, [](const std::weak_ptr<Page>& one) { return one.expired(); });
    _uploaded.insert(page);
}

// Four bytes a pixel: a living 1024x1024 page counts as 4, an expired one as nothing.
double NoPainter::CardMegabytes() const
{
    double pixels = 0;
    for (const auto& one : _uploaded)
        if (const PageRef page = one.lock()) pixels += page->Pixels.Width * page->Pixels.Height;
    return pixels * sizeof(uint32_t) / (1 << 20);
}
