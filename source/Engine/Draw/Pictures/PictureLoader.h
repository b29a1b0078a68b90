#pragma once
#include "Engine/Draw/Pictures/RunLengthBitmap.h"
#include <atomic>
#include <condition_variable>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>

// A bitmap that will soon be wanted. The loader makes it, or whoever needs it before that.
class PendingBitmap
{
public:
    explicit PendingBitmap(std::function<Bitmap()> make) : _make(std::move(make)) {}
    bool IsReady() const { return _isReady; }
    Bitmap& Get();  // at once when it is ready; throws what its making throws

private:
    friend class PictureLoader;
    void MakeAhead();

    std::function<Bitmap()> _make;
    std::mutex _making;
    std::atomic<bool> _isReady = false;
    Bitmap _pixels;
    std::optional<RunLengthBitmap> _compressed;  // in place of the pixels, until they are asked for
};

// Makes bitmaps beside the frames, in the order in which they were asked for. Its threads start with the first.
// What they are made of must belong to them alone.
class PictureLoader
{
public:
    // An order is given up when nobody holds it any more. An urgent one goes before all others.
    std::shared_ptr<PendingBitmap> Begin(std::function<Bitmap()> make, bool isUrgent = false);
    bool IsBusy() const { return _left > 0; }

private:
    void StartWorkers();
    void Work(const std::stop_token& end);

    std::mutex _guard;  // of the orders
    std::condition_variable_any _ordered;
    std::deque<std::weak_ptr<PendingBitmap>> _orders;
    std::atomic<int> _left = 0;
    std::vector<std::jthread> _workers;  // last: they end before the rest goes
};
