#pragma once
#include "Engine/Tasks/Task.h"
#include <algorithm>
#include <deque>
#include <mutex>
#include <thread>

// When a wait goes on inside the frame.
enum class Moment : uint8_t { Update, Motion, Late, FrameEnd };

// One suspended wait. Lives in the waiting coroutine; the loop tests it once a frame.
class FrameWait
{
public:
    explicit FrameWait(CancelToken token) : _token(std::move(token)) {}
    FrameWait(const FrameWait&) = delete;

protected:
    ~FrameWait() = default;
    virtual bool IsOver(FrameLoop& loop) = 0;
    void ThrowIfEnded()
    {
        if (_error) std::rethrow_exception(_error);
        if (_cancelled) throw Cancelled{};
    }

    CancelToken _token;
    bool _cancelled = false;
    std::exception_ptr _error;

private:
    friend class FrameLoop;
    std::coroutine_handle<> _handle;
};

class FrameLoop : public Home
{
public:
    FrameLoop() : Home(*this) {}
    ~FrameLoop() { Shutdown(); }

    enum class Hook { Start, Update, Motion, LateUpdate, Settle, Draw };
    void Every(Hook step, CancelToken until, std::function<void()> action)
    {
        _steps[size_t(step)].push_back({std::move(until), std::move(action)});
    }

    // Moves the whole game one frame.
    void Step(double seconds)
    {
        ++_frame;
        _realDelta = seconds;
        _realTime += seconds;
        _delta = seconds * TimeScale;
        _time += _delta;
        std::vector<std::function<void()>> posted;
        { std::lock_guard lock(_postedGuard); posted.swap(_posted); }
        for (auto& call : posted)
            try { call(); }
            catch (...) { Log::Exception(std::current_exception(), "posted"); }
        for (size_t i = 0; i < _limits.size(); ++i) if (_limits[i].End <= _realTime) _limits[i].Source->Cancel();
        std::erase_if(_limits, [](const Limit& limit) { return limit.Source->IsCancelled(); });
        Run(Hook::Start);
        Run(Hook::Update);
        Resume(Moment::Update);
        Run(Hook::Motion);
        Resume(Moment::Motion);
        Run(Hook::LateUpdate);
        Resume(Moment::Late);
        Run(Hook::Settle);
        FreeBuried();
        Run(Hook::Draw);
        Resume(Moment::FrameEnd);
    }

    double TimeScale = 1;
    double Time() const noexcept { return _time; }
    double Delta() const noexcept { return _delta; }
    double RealTime() const noexcept { return _realTime; }
    double RealDelta() const noexcept { return _realDelta; }
    uint64_t Frame() const noexcept { return _frame; }
    static bool IsMainThread() noexcept { return std::this_thread::get_id() == Main; }
    size_t Waiting() const noexcept { return _waits[0].size() + _waits[1].size() + _waits[2].size() + _waits[3].size(); }

    // Cancelled when so much real time has passed.
    CancelToken After(double realSeconds)
    {
        _limits.push_back({_realTime + realSeconds - 0.0005, std::make_unique<CancelSource>()});
        return _limits.back().Source->Token();
    }
    void Post(std::function<void()> call)                       // from any thread
    {
        std::lock_guard lock(_postedGuard);
        _posted.push_back(std::move(call));
    }

    void Add(FrameWait& wait, Moment phase, std::coroutine_handle<> handle)
    {
        wait._handle = handle;
        _waits[size_t(phase)].push_back(&wait);
    }
    void Bury(Home& home) { if (!std::exchange(home._buried, true)) _buried.push_back(&home); }

    // Ends every wait as cancelled, again and again until nobody waits, and frees all.
    void Shutdown()
    {
        _ended = true;
        while (Waiting())
            for (auto& list : _waits)
            {
                std::vector<FrameWait*> waits;
                waits.swap(list);
                for (FrameWait* wait : waits) { wait->_cancelled = true; wait->_handle.resume(); }
            }
        FreeBuried();
    }
    bool HasEnded() const noexcept { return _ended; }

private:
    struct Entry { CancelToken Until; std::function<void()> Action; };
    void Run(Hook step)
    {
        auto& hooks = _steps[size_t(step)];
        for (size_t i = 0; i < hooks.size(); ++i)
        {
            if (hooks[i].Until.IsCancelled()) continue;
            try { hooks[i].Action(); }
            catch (...) { Log::Exception(std::current_exception(), "in the frame"); }
        }
        std::erase_if(hooks, [](const Entry& hook) { return hook.Until.IsCancelled(); });
    }

    void Resume(Moment phase)
    {
        auto& list = _waits[size_t(phase)];
        _current.swap(list);
        for (FrameWait* wait : _current)
        {
            if (Test(*wait)) wait->_handle.resume();
            else list.push_back(wait);
        }
        _current.clear();
    }
    bool Test(FrameWait& wait) noexcept
    {
        if (wait._token.IsCancelled()) return wait._cancelled = true;
        try { return wait.IsOver(*this); }
        catch (...) { wait._error = std::current_exception(); return true; }
    }
    void FreeBuried()
    {
        while (!_buried.empty())
        {
            std::vector<Home*> homes;
            homes.swap(_buried);
            for (Home* home : homes)
            {
                home->_buried = false;
                if (home->_holds == 0) delete home;             // else a task has begun in it since
            }
        }
    }

    static inline const std::thread::id Main = std::this_thread::get_id();

    struct Limit { double End; std::unique_ptr<CancelSource> Source; };
    std::vector<Limit> _limits;
    std::vector<std::function<void()>> _posted;
    std::mutex _postedGuard;
    std::deque<Entry> _steps[6];
    std::vector<FrameWait*> _waits[4], _current;
    std::vector<Home*> _buried;
    double _time = 0, _delta = 0, _realTime = 0, _realDelta = 0;
    uint64_t _frame = 0;
    bool _ended = false;
};

inline void Home::Release() noexcept
{
    if (--_holds == 0) _loop.Bury(*this);
}

// ---- the waits ----

enum class Ends { NextTime, LaterFrame };                        // LaterFrame: never in the frame it began in

template <class Condition>
class [[nodiscard]] Wait final : public FrameWait
{
public:
    Wait(Condition condition, Moment phase, Ends ends, CancelToken token)
        : FrameWait(std::move(token)), _condition(std::move(condition)), _phase(phase), _ends(ends) {}

    bool await_ready()
    {
        if (_token.IsCancelled()) return _cancelled = true;
        if constexpr (requires { _condition.IsNothing(); }) return _condition.IsNothing();
        return false;
    }
    template <class P> bool await_suspend(std::coroutine_handle<P> handle)
    {
        FrameLoop& loop = handle.promise().Loop();
        if (loop.HasEnded()) { _cancelled = true; return false; }
        _begun = loop.Frame();
        if constexpr (requires { _condition.Begin(loop); }) _condition.Begin(loop);
        loop.Add(*this, _phase, handle);
        return true;
    }
    void await_resume() { ThrowIfEnded(); }

private:
    bool IsOver(FrameLoop& loop) override
    {
        return (_ends == Ends::NextTime || loop.Frame() != _begun) && _condition.Over(loop);
    }

    Condition _condition;
    uint64_t _begun = 0;
    Moment _phase;
    Ends _ends;
};

struct FrameCount
{
    int Left;
    bool Over(FrameLoop&) { return --Left <= 0; }
};
struct GameSeconds
{
    double Seconds, End = 0;
    void Begin(FrameLoop& loop) { End = loop.Time() + Seconds - 0.0005; }
    bool Over(FrameLoop& loop) const { return loop.Time() >= End; }
};
struct GameSecondsIfAny : GameSeconds
{
    bool IsNothing() const { return Seconds <= 0; }
};
struct RealSeconds
{
    double Seconds, End = 0;
    void Begin(FrameLoop& loop) { End = loop.RealTime() + Seconds - 0.0005; }
    bool Over(FrameLoop& loop) const { return loop.RealTime() >= End; }
};
template <class C> struct Until
{
    C Test;
    bool Over(FrameLoop&) { return Test(); }
};
template <class C> struct While
{
    C Test;
    bool IsNothing() { return !Test(); }
    bool Over(FrameLoop&) { return !Test(); }
};

inline auto NextFrame(CancelToken token = {}) { return Wait(FrameCount{1}, Moment::Update, Ends::LaterFrame, std::move(token)); }
inline auto Frames(int count, CancelToken token = {}) { return Wait(FrameCount{count}, Moment::Update, Ends::LaterFrame, std::move(token)); }
inline auto At(Moment phase, CancelToken token = {}) { return Wait(FrameCount{1}, phase, Ends::NextTime, std::move(token)); }
inline auto Delay(double seconds, CancelToken token = {}) { return Wait(GameSeconds{seconds}, Moment::Update, Ends::LaterFrame, std::move(token)); }
inline auto DelayIfAny(double seconds, CancelToken token = {}) { return Wait(GameSecondsIfAny{{seconds}}, Moment::Update, Ends::LaterFrame, std::move(token)); }
inline auto RealDelay(double seconds, CancelToken token = {}) { return Wait(RealSeconds{seconds}, Moment::Update, Ends::LaterFrame, std::move(token)); }

template <class C> auto WaitUntil(C condition, CancelToken token = {}) { return Wait(Until<C>{std::move(condition)}, Moment::Update, Ends::LaterFrame, std::move(token)); }
template <class C> auto WaitWhile(C condition, CancelToken token = {}) { return Wait(While<C>{std::move(condition)}, Moment::Update, Ends::LaterFrame, std::move(token)); }
