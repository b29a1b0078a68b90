#include "Engine/Tasks/FrameLoop.h"
#include "Engine/Base/Log.h"
#include "Engine/Tasks/TimeFactor.h"
#include <thread>

namespace
{

const std::thread::id MainThread = std::this_thread::get_id();

void Guarded(const std::function<void()>& action, const char* doing)
{
    try
    {
        action();
    }
    catch (...)
    {
        Log::Exception(std::current_exception(), doing);
    }
}

}  // namespace

FrameLoop::~FrameLoop() { Shutdown(); }

void FrameLoop::Step(double seconds)
{
    MoveClocks(seconds);
    RunPosted();
    EndLimits();
    Run(Hook::Incoming, Hook::Tick);
    Resume(Moment::Update);
    Run(Hook::Motion, Hook::Motion);
    Resume(Moment::Motion);
    Run(Hook::LateUpdate, Hook::LateUpdate);
    Resume(Moment::Late);
    Run(Hook::Settle, Hook::Settle);
    FreeReleased();
    Run(Hook::Layout, Hook::Sound);
    Resume(Moment::FrameEnd);
}

void FrameLoop::MoveClocks(double seconds)
{
    ++_frame;
    _watch = {};
    _realDelta = seconds;
    _realTime += seconds;
    _delta = seconds * TimeScale();
    _time += _delta;
}

double FrameLoop::TimeScale() const noexcept
{
    double scale = 1;
    for (const TimeFactor* held : _timeFactors)
        if (!held->_until.IsCancelled()) scale *= held->_factor;
    return scale;
}

size_t FrameLoop::Waiting() const noexcept
{
    size_t count = 0;
    for (auto& waits : _waits) count += waits.size();
    return count;
}

bool FrameLoop::IsMainThread() noexcept { return std::this_thread::get_id() == MainThread; }

CancelToken FrameLoop::After(double realSeconds)
{
    _limits.push_back({_realTime + realSeconds - Slack, std::make_unique<CancelSource>()});
    return _limits.back().Source->Token();
}

void FrameLoop::EndLimits()
{
    for (size_t i = 0; i < _limits.size(); ++i)  // a link may ask for the next limit
        if (_limits[i].End <= _realTime) _limits[i].Source->Cancel();
    std::erase_if(_limits, [](const Limit& limit) { return limit.Source->IsCancelled(); });
}

void FrameLoop::Post(std::function<void()> call)
{
    std::lock_guard lock(_postedGuard);
    _posted.push_back(std::move(call));
}

void FrameLoop::RunPosted()
{
    std::vector<std::function<void()>> posted;
    {
        std::lock_guard lock(_postedGuard);
        posted.swap(_posted);
    }
    for (auto& call : posted) Guarded(call, "a posted call");
}

void FrameLoop::Every(Hook step, CancelToken until, std::function<void()> action)
{
    _routines[size_t(step)].push_back({std::move(until), std::move(action)});
}

void FrameLoop::Run(Hook first, Hook last)
{
    for (size_t step = size_t(first); step <= size_t(last); ++step)
    {
        auto& routines = _routines[step];  // a deque: adding to it moves nothing
        bool hasEnded = false;
        for (size_t i = 0; i < routines.size(); ++i)
        {
            if (!routines[i].Until.IsCancelled()) Guarded(routines[i].Action, "a frame");
            hasEnded |= routines[i].Until.IsCancelled();
        }
        if (hasEnded) std::erase_if(routines, [](const Routine& routine) { return routine.Until.IsCancelled(); });
    }
}

// Each wait resumes before the next is tested, so two waits for one flag never both pass.
void FrameLoop::Resume(Moment moment)
{
    auto& waits = _waits[size_t(moment)];
    _current.swap(waits);
    for (FrameWait* wait : _current)
    {
        if (wait->Test(*this)) wait->_handle.resume();
        else waits.push_back(wait);
    }
    _current.clear();
}

void FrameLoop::Shutdown()
{
    _hasEnded = true;
    while (Waiting())
        for (auto& waits : _waits)
        {
            std::vector<FrameWait*> ending;
            ending.swap(waits);
            for (FrameWait* wait : ending)
            {
                wait->_isCancelled = true;
                wait->_handle.resume();
            }
        }
    FreeReleased();
}

void FrameLoop::FreeLater(MemoryOwner& owner)
{
    if (!std::exchange(owner._isReleased, true)) _released.push_back(&owner);
}

void FrameLoop::FreeReleased()
{
    while (!_released.empty())
    {
        std::vector<MemoryOwner*> owners;
        owners.swap(_released);
        for (MemoryOwner* owner : owners)
        {
            owner->_isReleased = false;
            if (owner->_holds == 0) delete owner;  // else a task has begun in it since
        }
    }
}

void FrameWait::Begin(FrameLoop& loop, Moment moment, std::coroutine_handle<> handle)
{
    _handle = handle;
    loop._waits[size_t(moment)].push_back(this);
}

void FrameWait::ThrowIfEnded() const
{
    if (_error) std::rethrow_exception(_error);
    if (_isCancelled) throw Cancelled{};
}

bool FrameWait::Test(FrameLoop& loop) noexcept
{
    if (_token.IsCancelled()) return _isCancelled = true;
    try
    {
        return IsOver(loop);
    }
    catch (...)
    {
        _error = std::current_exception();
        return true;
    }
}
