#include "App/GraphicsCardModel.h"
#include <utility>

void GraphicsCardModel::Upload(const PageRef& page)
{
    for (PageUpdate& update : std::exchange(page->Updates, {}))
    {
        if (update.From) Upload(update.From);
        if (update.Compact) update.Compact->ExpandInto(_expanded);
        if (page->Discard) page->Discard(std::move(update.Pixels));
    }
    if (_uploaded.contains(page)) return;
    std::erase_if(_uploaded, [](const std::weak_ptr<Page>& one) { return one.expired(); });
    _uploaded.insert(page);
}

double GraphicsCardModel::Megabytes() const
{
    double pixels = 0;
    for (const auto& one : _uploaded)
        if (const PageRef page = one.lock()) pixels += page->Pixels.Width * page->Pixels.Height;
    return pixels * sizeof(uint32_t) / (1 << 20);
}
