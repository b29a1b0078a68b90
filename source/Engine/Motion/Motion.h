#pragma once
#include "Engine/Motion/Ease.h"
#include "Engine/Tasks/Loop.h"
#include <limits>

// One run of a tween, a timeline or a skeleton clip. Copies share it.
class Motion
{
public:
    class Run;
    Motion() = default;  // has ended
    explicit Motion(std::shared_ptr<Run> run) : _run(std::move(run)) {}

    bool IsRunning() const;
    double Length() const;  // seconds with all loops; infinite for endless ones, 0 when killed
    double Place() const;
    double LoopLeft() const;  // game seconds until it is over, or its loop when it is endless
    bool Is(const Run& run) const { return _run.get() == &run; }
    void SetPlace(double seconds) const;  // shows that moment; never ends the motion
    void SetSpeed(double speed) const;    // below 0: towards its start, where it ends
    void Pause() const;
    void Resume() const;
    void Kill() const;      // everything stays where it stands
    void Complete() const;  // everything goes to its end

    const Motion& KillWith(CancelToken token) const;  // ended quietly: whoever awaits goes on
    const Motion& CompleteWith(CancelToken token) const;
    const Motion& OnStep(std::function<void()> action) const;
    const Motion& OnLoop(std::function<void()> action) const;
    const Motion& OnEnd(std::function<void()> action) const;  // not when it is killed

    // Awaited: goes on at Moment::Motion once the run has ended in any way. A cancelled token kills it and throws.
    auto Done(CancelToken token = {}) const;

private:
    std::shared_ptr<Run> _run;
};

// A running motion, stepped by the service Motions. A subclass only has to apply a given position.
class Motion::Run
{
public:
    enum class Kind : uint8_t { Tween, Timeline, Skeleton };

    // The target's life ends it.
    Run(const Object& target, double loopLength, int loops, Kind kind);
    virtual ~Run() = default;

    void Step(double seconds);
    void MoveTo(double place);
    void Kill();
    void Complete();
    void BeginNow();
    bool IsRunning() const noexcept { return _isRunning; }
    bool Is(Kind kind) const noexcept { return _kind == kind; }
    bool IsOf(const MemoryOwner& target) const noexcept
    {
        return _target == &target;
    }  // its components count as the object

    double Speed = 1, Delay = 0;
    bool Unscaled = false, IsPaused = false;
    uint64_t Begun = ~0ull;  // frame in which it was started: it moves from the next on

protected:
    virtual void Begin() {}  // takes its start values; once, when the delay is over
    virtual void Show(double place) = 0;
    virtual void Stopped() {}  // however it ended; before OnEnd
    void StartAt(double place) noexcept { _place = place; }
    bool IsCompleting() const noexcept { return _isCompleting; }  // Complete was called: the way there is left out
    double Length() const noexcept { return _length; }
    void SetLoopLength(double seconds) noexcept;

private:
    friend class Motion;
    template <class Action> void Guard(Action&& action);
    void End(double place);
    void Stop();

    CancelToken _life, _killWith, _completeWith;
    const MemoryOwner* _target;
    double _loopLength, _length, _place = 0;
    std::function<void()> _onStep, _onLoop, _onEnd;
    Kind _kind;
    bool _isRunning = true, _isKilled = false, _isCompleting = false, _hasBegun = false;
};

inline auto Motion::Done(CancelToken token) const
{
    struct Ended
    {
        std::shared_ptr<Run> Of;
        CancelToken Token;
        Ended(std::shared_ptr<Run> of, CancelToken token) : Of(std::move(of)), Token(std::move(token)) {}
        Ended(Ended&&) = default;
        ~Ended()
        {
            if (Of && Token.IsCancelled()) Of->Kill();
        }
        bool Over(FrameLoop&) const { return !Of || !Of->IsRunning(); }
    };
    return Wait(Ended(_run, token), Moment::Motion, Ends::NextTime, token);
}
