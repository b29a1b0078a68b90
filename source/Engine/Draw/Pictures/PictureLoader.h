#pragma once
#include "Engine/Draw/Pictures/CompactBitmap.h"
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>

class Atlas;
struct Patch;
using PatchRef = std::shared_ptr<Patch>;

// A bitmap that will soon be wanted. The loader makes it, or whoever needs it before that.
class PendingBitmap
{
public:
    explicit PendingBitmap(std::function<Bitmap()> make) : _make(std::move(make)) {}
    bool IsReady() const { return _isReady; }  // or it cannot be made
    bool HasFailed() const { return _isReady && _error; }
    // At once when it is ready; both throw what its making has thrown.
    Bitmap& Get();
    PatchRef PackInto(Atlas& atlas);

private:
    friend class PictureLoader;
    void MakeAhead();
    void NeedPixels();

    std::function<Bitmap()> _make;
    std::mutex _making;
    std::atomic<bool> _isReady = false, _isHurried = false;
    Bitmap _pixels;
    std::optional<CompactBitmap> _compressed;  // in place of the pixels, until they are asked for
    std::exception_ptr _error;
};
using PendingBitmaps = std::vector<std::shared_ptr<PendingBitmap>>;

// Makes bitmaps beside the frames, in the order in which they were asked for. Its threads start with the first.
// What they are made of must belong to them alone.
class PictureLoader
{
public:
    // An order is given up when nobody holds it any more.
    std::shared_ptr<PendingBitmap> Begin(std::function<Bitmap()> make);
    // Makes these before all others, and waits for them, but no longer than this.
    void Hurry(const PendingBitmaps& wanted, std::chrono::duration<double, std::milli> longest);
    void Discard(Bitmap spent);  // giving back the memory of a large one takes long too
    bool IsBusy() const { return _left > 0; }

private:
    void StartWorkers();
    void Work(const std::stop_token& end);

    std::mutex _guard;  // of the orders
    std::condition_variable_any _ordered, _made;
    std::deque<std::weak_ptr<PendingBitmap>> _orders;
    std::vector<Bitmap> _spent;
    std::atomic<int> _left = 0;
    std::vector<std::jthread> _workers;  // last: they end before the rest goes
};
