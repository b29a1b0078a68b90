#include "Engine/Motion/Motion.h"
#include <cmath>

constexpr double Tolerance = FrameLoop::Slack;

bool Motion::IsRunning() const { return _run && _run->_isRunning; }
double Motion::Length() const { return _run && !_run->_isKilled ? _run->_length : 0; }
double Motion::Place() const { return _run ? _run->_place : 0; }
double Motion::LoopLeft() const
{
    if (!IsRunning()) return 0;
    double left = std::isinf(_run->_length) ? _run->_loopLength - std::fmod(_run->_place, _run->_loopLength)
                                            : _run->_length - _run->_place;
    return left / std::max(std::abs(_run->Speed), Tolerance);
}

void Motion::SetPlace(double seconds) const
{
    if (_run) _run->MoveTo(seconds);
}
void Motion::SetSpeed(double speed) const
{
    if (_run) _run->Speed = speed;
}
void Motion::Pause() const
{
    if (_run) _run->IsPaused = true;
}
void Motion::Resume() const
{
    if (_run) _run->IsPaused = false;
}
void Motion::Kill() const
{
    if (_run) _run->Kill();
}
void Motion::Complete() const
{
    if (_run) _run->Complete();
}

const Motion& Motion::KillWith(CancelToken token) const
{
    if (_run) _run->_killWith = std::move(token);
    return *this;
}

const Motion& Motion::CompleteWith(CancelToken token) const
{
    if (_run) _run->_completeWith = std::move(token);
    return *this;
}

const Motion& Motion::OnStep(std::function<void()> action) const
{
    if (_run) _run->_onStep = std::move(action);
    return *this;
}

const Motion& Motion::OnLoop(std::function<void()> action) const
{
    if (_run) _run->_onLoop = std::move(action);
    return *this;
}

const Motion& Motion::OnEnd(std::function<void()> action) const
{
    if (_run) _run->_onEnd = std::move(action);
    return *this;
}

Motion::Run::Run(const Object& target, double loopLength, int loops, Kind kind)
    : _life(target.Life()), _target(target.Memory()), _loopLength(loopLength), _kind(kind)
{
    _length = loops < 0 ? std::numeric_limits<double>::infinity() : loopLength * std::max(loops, 1);
}

void Motion::Run::SetLoopLength(double seconds) noexcept
{
    _length = std::isinf(_length) ? _length : _loopLength > 0 ? _length / _loopLength * seconds : seconds;
    _loopLength = seconds;
}

// An exception from the action ends this motion and no other.
template <class Action> void Motion::Run::Guard(Action&& action)
{
    try
    {
        action();
    }
    catch (const Gone&)
    {
        Kill();
    }
    catch (...)
    {
        Kill();
        Log::Exception(std::current_exception(), "in a motion");
    }
}

void Motion::Run::BeginNow()
{
    if (!std::exchange(_hasBegun, true)) Begin();
}

void Motion::Run::Step(double seconds)
{
    if (!_isRunning) return;
    if (_life.IsCancelled() || _killWith.IsCancelled()) return Kill();
    if (_completeWith.IsCancelled()) return Complete();
    if (IsPaused) return;
    double delta = seconds * Speed;
    if (Delay > 0)
    {
        Delay -= std::abs(delta);
        if (Delay > Tolerance) return;
        delta = std::copysign(std::max(-Delay, 0.0), delta);  // what is left of the frame
        Delay = 0;
    }
    double place = _place + delta;
    if (Speed < 0 ? place <= Tolerance : place >= _length - Tolerance) return End(Speed < 0 ? 0 : _length);
    Guard([&] {
        int before = _loopLength > 0 ? int(_place / _loopLength) : 0;
        BeginNow();
        _place = place;
        Show(place);
        if (_onStep) _onStep();
        if (_onLoop && _loopLength > 0 && int(place / _loopLength) != before) _onLoop();
    });
}

void Motion::Run::MoveTo(double place)
{
    if (!_isRunning) return;
    if (_life.IsCancelled()) return Kill();
    Guard([&] {
        BeginNow();
        Delay = 0;
        _place = std::clamp(place, 0.0, _length);
        Show(_place);
    });
}

void Motion::Run::Complete()
{
    if (!_isRunning) return;
    if (_life.IsCancelled()) return Kill();
    _isCompleting = true;
    if (std::isinf(_length)) _length = (std::floor(_place / std::max(_loopLength, Tolerance)) + 1) * _loopLength;
    End(Speed < 0 ? 0 : _length);
}

void Motion::Run::End(double place)
{
    Guard([&] {
        BeginNow();
        _place = place;
        Show(place);
        if (!_isRunning) return;  // the motion was killed by its own step
        if (_onStep) _onStep();
        if (_onLoop && _isRunning) _onLoop();
        if (!_isRunning) return;
        Stop();
        if (_onEnd) _onEnd();
    });
}

void Motion::Run::Stop()
{
    if (std::exchange(_isRunning, false) && !_life.IsCancelled()) Stopped();
}

void Motion::Run::Kill()
{
    if (!_isRunning) return;
    _isKilled = true;
    try
    {
        Stop();
    }
    catch (...)
    {
        Log::Exception(std::current_exception(), "ending a motion");
    }
}
