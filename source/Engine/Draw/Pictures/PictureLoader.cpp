#include "Engine/Draw/Pictures/PictureLoader.h"
#include "Engine/Draw/Pictures/Atlas.h"
#include <SDL_image.h>
#include <algorithm>
#include <utility>

void PendingBitmap::NeedPixels()
{
    if (!_isReady) _pixels = _make();
    _isReady = true;
    if (_error) std::rethrow_exception(_error);
}

PatchRef PendingBitmap::PackInto(Atlas& atlas)
{
    std::lock_guard lock(_making);
    NeedPixels();
    return _compressed ? atlas.AddFramed(std::move(*_compressed)) : atlas.AddFramed(std::move(_pixels));
}

Bitmap& PendingBitmap::Get()
{
    std::lock_guard lock(_making);
    NeedPixels();
    if (_compressed) _pixels = _compressed->Expanded();
    _compressed.reset();
    return _pixels;
}

// Most small pictures that are made ahead wait long, or for ever. The others are soon taken.
void PendingBitmap::MakeAhead()
{
    std::lock_guard lock(_making);
    if (_isReady) return;
    try
    {
        Bitmap made = _make();
        if (_isHurried || Atlas::IsLarge(made.Width, made.Height)) _pixels = std::move(made);
        else _compressed.emplace(made);
    }
    catch (...)
    {
        _error = std::current_exception();
    }
    _isReady = true;
}

std::shared_ptr<PendingBitmap> PictureLoader::Begin(std::function<Bitmap()> make)
{
    auto order = std::make_shared<PendingBitmap>(std::move(make));
    {
        std::lock_guard lock(_guard);
        _orders.push_back(order);
        ++_left;
    }
    if (_workers.empty()) StartWorkers();
    _ordered.notify_one();
    return order;
}

void PictureLoader::Hurry(const PendingBitmaps& wanted, std::chrono::duration<double, std::milli> longest)
{
    std::unique_lock lock(_guard);
    for (const auto& order : wanted) order->_isHurried = true;
    std::ranges::stable_partition(_orders, [](const std::weak_ptr<PendingBitmap>& waiting) {
        const auto order = waiting.lock();
        return order && order->_isHurried;
    });
    _made.wait_for(
        lock, longest, [&] { return std::ranges::all_of(wanted, [](const auto& order) { return order->IsReady(); }); });
}

void PictureLoader::Discard(Bitmap spent)
{
    if (_workers.empty() || spent.IsEmpty()) return;
    std::lock_guard lock(_guard);
    _spent.push_back(std::move(spent));
    _ordered.notify_one();
}

// One core is left to the frames.
void PictureLoader::StartWorkers()
{
    IMG_Init(IMG_INIT_WEBP | IMG_INIT_PNG | IMG_INIT_JPG);  // else every thread would
    const int count = std::clamp(int(std::thread::hardware_concurrency()) - 1, 1, 4);
    for (int i = 0; i < count; ++i) _workers.emplace_back([this](const std::stop_token& end) { Work(end); });
}

void PictureLoader::Work(const std::stop_token& end)
{
    std::unique_lock lock(_guard);
    const auto hasWork = [this] { return !_orders.empty() || !_spent.empty(); };
    while (_ordered.wait(lock, end, hasWork) && !end.stop_requested())
    {
        if (!_spent.empty())
        {
            auto freed = std::exchange(_spent, {});
            lock.unlock();
            freed.clear();
            lock.lock();
            continue;
        }
        auto order = _orders.front().lock();
        _orders.pop_front();
        lock.unlock();
        if (order) order->MakeAhead();
        order.reset();
        --_left;
        lock.lock();
        _made.notify_all();
    }
}
