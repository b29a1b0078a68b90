#pragma once
#include "Engine/Tasks/FrameLoop.h"

enum class Ends : uint8_t { NextTime, LaterFrame };  // LaterFrame: never in the frame it began in

// Awaited until its condition, tested once a frame, is over. A condition has Over(loop), and may have Begin(loop) and
// IsEmptyWait(), which tells that there is nothing to wait for.
template <class Condition> class [[nodiscard]] Wait final : public FrameWait
{
public:
    Wait(Condition condition, Moment moment, Ends ends, CancelToken token)
        : FrameWait(std::move(token)), _condition(std::move(condition)), _moment(moment), _ends(ends)
    {}

    bool await_ready()
    {
        if (_token.IsCancelled()) return _isCancelled = true;
        if constexpr (requires { _condition.IsEmptyWait(); }) return _condition.IsEmptyWait();
        return false;
    }
    template <class Promise> bool await_suspend(std::coroutine_handle<Promise> handle)
    {
        FrameLoop& loop = handle.promise().Loop();
        if (loop.HasEnded())
        {
            _isCancelled = true;
            return false;
        }
        _begun = loop.Frame();
        if constexpr (requires { _condition.Begin(loop); }) _condition.Begin(loop);
        Begin(loop, _moment, handle);
        return true;
    }
    void await_resume() const { ThrowIfEnded(); }

private:
    bool IsOver(FrameLoop& loop) override
    {
        return (_ends == Ends::NextTime || loop.Frame() != _begun) && _condition.Over(loop);
    }

    Condition _condition;
    uint64_t _begun = 0;
    Moment _moment;
    Ends _ends;
};

namespace Waits
{

struct FrameCount
{
    int Left;
    bool Over(FrameLoop&) { return --Left <= 0; }
};
struct GameSeconds
{
    double Seconds, End = 0;
    void Begin(FrameLoop& loop) { End = loop.Time() + Seconds - FrameLoop::Slack; }
    bool Over(FrameLoop& loop) const { return loop.Time() >= End; }
};
struct GameSecondsIfAny : GameSeconds
{
    bool IsEmptyWait() const { return Seconds <= 0; }
};
struct RealSeconds
{
    double Seconds, End = 0;
    void Begin(FrameLoop& loop) { End = loop.RealTime() + Seconds - FrameLoop::Slack; }
    bool Over(FrameLoop& loop) const { return loop.RealTime() >= End; }
};
template <class Test> struct Until
{
    Test Holds;
    bool Over(FrameLoop&) { return Holds(); }
};
template <class Test> struct While
{
    Test Holds;
    bool IsEmptyWait() { return !Holds(); }
    bool Over(FrameLoop&) { return !Holds(); }
};

struct CheapFrame
{
    static constexpr double CheapMs = 3;
    int Left = 30;  // frames; then any will do, since a slow machine may have no cheap ones
    bool Over(FrameLoop& loop) { return loop.Cost() < CheapMs || --Left <= 0; }
};

template <class Condition> auto Next(Condition condition, CancelToken token)
{
    return Wait(std::move(condition), Moment::Update, Ends::LaterFrame, std::move(token));
}

}  // namespace Waits

// At Update, in a strictly later frame.
inline auto NextFrame(CancelToken token = {}) { return Waits::Next(Waits::FrameCount{1}, std::move(token)); }
inline auto Frames(int count, CancelToken token = {})
{
    return Waits::Next(Waits::FrameCount{count}, std::move(token));
}

// For work that can wait, such as preparing what will be shown later: at the end of a later frame that has cost little,
// so that the two together keep within a frame's budget.
inline auto CheapFrame(CancelToken token = {})
{
    return Wait(Waits::CheapFrame{}, Moment::FrameEnd, Ends::LaterFrame, std::move(token));
}

// When the loop next gets there, perhaps in this frame.
inline auto At(Moment moment, CancelToken token = {})
{
    return Wait(Waits::FrameCount{1}, moment, Ends::NextTime, std::move(token));
}

// At the first Update at which the time has passed; one frame at least, also for 0.
inline auto Delay(double seconds, CancelToken token = {})
{
    return Waits::Next(Waits::GameSeconds{seconds}, std::move(token));
}
inline auto RealDelay(double seconds, CancelToken token = {})
{
    return Waits::Next(Waits::RealSeconds{seconds}, std::move(token));
}

// Like Delay, but 0 or less is no wait: for authored gaps between effects.
inline auto DelayIfAny(double seconds, CancelToken token = {})
{
    return Waits::Next(Waits::GameSecondsIfAny{{seconds}}, std::move(token));
}

// Waits, then tests: one frame at least, also when it holds already.
template <class Test> auto WaitUntil(Test holds, CancelToken token = {})
{
    return Waits::Next(Waits::Until<Test>{std::move(holds)}, std::move(token));
}

// Tests, then waits: no frame when there is nothing to wait for.
template <class Test> auto WaitWhile(Test holds, CancelToken token = {})
{
    return Waits::Next(Waits::While<Test>{std::move(holds)}, std::move(token));
}
