#include "Engine/Draw/PictureLoader.h"
#include <SDL_image.h>

const Bitmap& PendingBitmap::Get()
{
    std::lock_guard lock(_making);
    if (!_isReady) _pixels = _make();
    _isReady = true;
    return _pixels;
}

std::shared_ptr<PendingBitmap> PictureLoader::Begin(std::function<Bitmap()> make)
{
    auto order = std::make_shared<PendingBitmap>(std::move(make));
    bool rests = false;
    {
        std::lock_guard lock(_guard);
        rests = _orders.empty();
        _orders.push_back(order);
        ++_left;
    }
    if (!_worker.joinable())
    {
        IMG_Init(IMG_INIT_WEBP | IMG_INIT_PNG | IMG_INIT_JPG);  // else both threads would
        _worker = std::jthread([this](const std::stop_token& end) { Work(end); });
    }
    if (rests) _ordered.notify_one();
    return order;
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
            if (order) order->Get();
        }
        catch (const std::exception&)
        {
            // It is not ready, then: whoever draws it tries again and tells.
        }
        order.reset();
        --_left;
        lock.lock();
    }
}
