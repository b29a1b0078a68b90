#pragma once
#include "Engine/Base/Stopwatch.h"
#include "Engine/Tasks/MemoryOwner.h"
#include <coroutine>
#include <deque>
#include <mutex>
#include <vector>

// Where waits go on inside a frame.
enum class Moment : uint8_t { Update, Motion, Late, FrameEnd };

class FrameWait;
class TimeFactor;

// Time stands still but for Step: the window and the tests call it alike.
class FrameLoop : public MemoryOwner
{
public:
    FrameLoop() : MemoryOwner(this) {}
    ~FrameLoop();

    void Step(double seconds);  // moves the whole game one frame

    double TimeScale() const noexcept;  // of game time: 1, unless somebody holds a Pause or another TimeFactor
    double Time() const noexcept { return _time; }  // game seconds, scaled
    double Delta() const noexcept { return _delta; }
    double RealTime() const noexcept { return _realTime; }
    double RealDelta() const noexcept { return _realDelta; }
    uint64_t Frame() const noexcept { return _frame; }
    double Cost() const { return _watch.Milliseconds(); }  // of this frame so far
    static constexpr double Slack = 0.0005;  // a time counts as over when less is left: 1 s is 30 frames of 1/30 s
    size_t Waiting() const noexcept;         // how many waits are open

    CancelToken After(double realSeconds);  // a time limit
    void Post(std::function<void()> call);  // the one call other threads may make; runs in the next frame
    static bool IsMainThread() noexcept;

    // What the rooms of the engine do in every frame, in this order; within a step in the order of registration.
    // Waits of Moment::Update go on after Tick, of Motion after Motion, of Late after LateUpdate, of FrameEnd last.
    enum class Hook : uint8_t {
        Incoming,  // web answers and socket messages
        Physics,
        Input,   // pointer and keys
        Start,   // newly active components get Started()
        Update,  // components
        Tick,    // services
        Motion,  // tweens, timelines, skeletons, particles
        LateUpdate,
        Settle,  // what is marked for destruction goes
        Layout,
        Draw,
        Sound
    };
    void Every(Hook step, CancelToken until, std::function<void()> action);

    // Ends every wait as cancelled, again and again until nobody waits, and frees all. The destructor does it too.
    void Shutdown();
    bool HasEnded() const noexcept { return _hasEnded; }

private:
    friend class MemoryOwner;
    friend class FrameWait;
    friend class TimeFactor;
    struct Routine
    {
        CancelToken Until;
        std::function<void()> Action;
    };
    struct Limit
    {
        double End;
        std::unique_ptr<CancelSource> Source;
    };

    void MoveClocks(double seconds);
    void RunPosted();
    void EndLimits();
    void Run(Hook first, Hook last);
    void Resume(Moment moment);
    void FreeLater(MemoryOwner& owner);
    void FreeReleased();

    double _time = 0, _delta = 0, _realTime = 0, _realDelta = 0;
    uint64_t _frame = 0;
    Stopwatch _watch;  // since the frame began
    bool _hasEnded = false;
    std::deque<Routine> _routines[size_t(Hook::Sound) + 1];
    std::vector<FrameWait*> _waits[size_t(Moment::FrameEnd) + 1], _current;
    std::vector<Limit> _limits;
    std::vector<MemoryOwner*> _released;
    std::vector<const TimeFactor*> _timeFactors;
    std::vector<std::function<void()>> _posted;
    std::mutex _postedGuard;
};

// One suspended wait. Lives in the waiting coroutine; the loop tests it once a frame.
class FrameWait
{
public:
    explicit FrameWait(CancelToken token) : _token(std::move(token)) {}
    FrameWait(const FrameWait&) = delete;

protected:
    ~FrameWait() = default;
    virtual bool IsOver(FrameLoop& loop) = 0;

    void Begin(FrameLoop& loop, Moment moment, std::coroutine_handle<> handle);
    void ThrowIfEnded() const;

    CancelToken _token;
    bool _isCancelled = false;

private:
    friend class FrameLoop;
    bool Test(FrameLoop& loop) noexcept;

    std::coroutine_handle<> _handle;
    std::exception_ptr _error;  // of a condition that failed
};
