#pragma once
#include "Engine/Services/Scope.h"
#include <cmath>

using Ease = double (*)(double);
inline double OutQuad(double x) { return x * (2 - x); }
struct MotionOptions { Ease Curve = OutQuad; };

// One run of a tween, a timeline or a skeleton clip. Copies share it.
class Motion
{
public:
    struct Run
    {
        std::function<void(double)> Apply;                      // place in seconds, forwards or backwards
        std::function<void()> OnEnd;
        CancelToken Life, KillWith, CompleteWith;               // Life: of its target
        double Length = 0, Place = 0, Speed = 1;
        uint64_t Begun = 0;
        bool IsRunning = true, IsPaused = false, IsKilled = false;

        void Kill() { IsKilled = IsKilled || IsRunning; IsRunning = false; }
        void MoveTo(double place, bool ends)                    // whatever fails in here ends this motion and no other
        {
            if (!IsRunning) return;
            if (Life.IsCancelled()) return Kill();
            try
            {
                Place = place;
                Apply(place);
                if (!ends || !IsRunning) return;
                IsRunning = false;
                if (OnEnd) OnEnd();
            }
            catch (const Gone&) { Kill(); }
            catch (...) { Kill(); Log::Exception(std::current_exception(), "in a motion"); }
        }
    };
    Motion() = default;
    explicit Motion(std::shared_ptr<Run> run) : _run(std::move(run)) {}

    bool IsRunning() const { return _run && _run->IsRunning; }
    double Length() const { return _run && !_run->IsKilled ? _run->Length : 0; }
    double Place() const { return _run ? _run->Place : 0; }
    void SetPlace(double seconds) const { if (_run) _run->MoveTo(seconds, false); }
    void SetSpeed(double speed) const { if (_run) _run->Speed = speed; }
    void Kill() const { if (_run) _run->Kill(); }               // where it stands; whoever awaits it goes on
    void Complete() const { if (_run) _run->MoveTo(_run->Length, true); }
    void Pause() const { if (_run) _run->IsPaused = true; }
    void Resume() const { if (_run) _run->IsPaused = false; }
    const Motion& KillWith(CancelToken token) const { _run->KillWith = std::move(token); return *this; }
    const Motion& CompleteWith(CancelToken token) const { _run->CompleteWith = std::move(token); return *this; }
    const Motion& OnEnd(std::function<void()> action) const { _run->OnEnd = std::move(action); return *this; }

    // Ends when the run has ended in any way. A cancelled token kills it and throws.
    auto Done(CancelToken token = {}) const
    {
        struct Ended
        {
            std::shared_ptr<Run> Of; CancelToken Token;
            bool Over(FrameLoop&) const { return !Of || !Of->IsRunning; }
            ~Ended() { if (Of && Token.IsCancelled()) Of->Kill(); }
        };
        return Wait(Ended{_run, token}, Moment::Motion, Ends::NextTime, token);
    }
private:
    std::shared_ptr<Run> _run;
};

class Motions : public Object, public IStart
{
public:
    explicit Motions(FrameLoop& loop) : _loop(loop) {}
    void Start() override { _loop.Every(FrameLoop::Hook::Motion, Life(), [this] { Advance(_loop.Delta()); }); }
    double TimeScale = 1;
    Motion Play(Object& target, double length, std::function<void(double)> apply)
    {
        auto run = std::make_shared<Motion::Run>();
        run->Apply = std::move(apply);
        run->Life = target.Life();
        run->Length = length;
        run->Begun = _loop.Frame();
        _runs.push_back(run);
        return Motion(run);
    }
    void KillAll() { for (auto& run : _runs) run->Kill(); }
private:
    void Advance(double delta)
    {
        for (size_t i = 0, count = _runs.size(); i < count; ++i)
        {
            auto run = _runs[i];                                // a step may start and kill others
            if (run->KillWith.IsCancelled()) run->Kill();
            if (run->CompleteWith.IsCancelled()) run->MoveTo(run->Length, true);
            if (run->IsPaused || run->Begun == _loop.Frame()) continue;      // moves from the next frame
            double place = run->Place + delta * TimeScale * run->Speed;
            bool ends = place >= run->Length - 0.0005;
            run->MoveTo(ends ? run->Length : place, ends);
        }
        std::erase_if(_runs, [](auto& run) { return !run->IsRunning; });
    }
    FrameLoop& _loop;
    std::vector<std::shared_ptr<Motion::Run>> _runs;
};

inline Motion Change(Object& owner, float from, float to, double seconds, std::function<void(float)> set, MotionOptions options = {})
{
    return owner.MemoryHome()->In().Get<Motions>().Play(owner, seconds, [=](double place)
    {
        set(from + (to - from) * float(options.Curve(seconds > 0 ? std::min(place / seconds, 1.0) : 1)));
    });
}
