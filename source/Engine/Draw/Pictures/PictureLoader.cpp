#include "Engine/Draw/Pictures/PictureLoader.h"
#include "Engine/Base/Heap.h"
#include "Engine/Draw/Pictures/Atlas.h"
#include <SDL_image.h>
#include <algorithm>

Bitmap& PendingBitmap::Get()
{
    std::lock_guard lock(_making);
    if (!_isReady) _pixels = _make();
    _isReady = true;
    if (_compressed) _pixels = _compressed->Expanded();
    _compressed.reset();
    return _pixels;
}

// Most small pictures that are made ahead wait long, or for ever. A large one is soon taken for the graphics card.
void PendingBitmap::MakeAhead()
{
    std::lock_guard lock(_making);
    if (_isReady) return;
    Bitmap made = _make();
    if (Atlas::IsLarge(made.Width, made.Height)) _pixels = std::move(made);
    else _compressed.emplace(made);
    _isReady = true;
}

std::shared_ptr<PendingBitmap> PictureLoader::Begin(std::function<Bitmap()> make, bool isUrgent)
{
    auto order = std::make_shared<PendingBitmap>(std::move(make));
    {
        std::lock_guard lock(_guard);
        _orders.insert(isUrgent ? _orders.begin() : _orders.end(), order);
        ++_left;
    }
    if (_workers.empty()) StartWorkers();
    _ordered.notify_one();
    return order;
}

// One core is left to the frames.
void PictureLoader::StartWorkers()
{
    IMG_Init(IMG_INIT_WEBP | IMG_INIT_PNG | IMG_INIT_JPG);  // else every thread would
    ReturnLargeBlocksWhenFreed();
    const int count = std::clamp(int(std::thread::hardware_concurrency()) - 1, 1, 4);
    for (int i = 0; i < count; ++i) _workers.emplace_back([this](const std::stop_token& end) { Work(end); });
}

void PictureLoader::Work(const std::stop_token& end)
{
    std::unique_lock lock(_guard);
    while (_ordered.wait(lock, end, [this] { return !_orders.empty(); }) && !end.stop_requested())
    {
        auto order = _orders.front().lock();
        _orders.pop_front();
        lock.unlock();
        try
        {
            if (order) order->MakeAhead();
        }
        catch (const std::exception&)
        {
            // The picture stays unloaded: the first draw loads it again and reports the error.
        }
        order.reset();
        --_left;
        lock.lock();
    }
}
