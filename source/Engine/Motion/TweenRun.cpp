#include "Engine/Motion/TweenRun.h"

TweenRun::TweenRun(const Object& target, double seconds, const MotionOptions& options)
    : Run(target, options.BySpeed ? 0 : std::max(seconds, 0.0), options.Loops, Kind::Tween), _options(options),
      _seconds(seconds)
{
    Delay = options.Delay;
    Unscaled = options.Unscaled;
}

void TweenRun::Begin()
{
    if (!_options.BySpeed) return;
    _seconds = _seconds > 0 ? Distance() / _seconds : 0;
    SetLoopLength(_seconds);
}

void TweenRun::Show(double place)
{
    bool atEnd = place >= Length();
    double turns = !atEnd         ? place / _seconds
                   : _seconds > 0 ? std::round(place / _seconds)
                                  : std::max(_options.Loops, 1);
    double before = atEnd ? turns - 1 : std::floor(turns);  // loops that are over
    double share = turns - before;
    if (_options.Loop == LoopKind::BackAndForth && std::fmod(before, 2) == 1) share = 1 - share;
    share = _options.Curve.At(share);
    Draw(_options.Loop == LoopKind::Onwards ? before + share : share);
}

Motion Play(const Object& target, std::shared_ptr<TweenRun> run, const MotionOptions& options)
{
    if (options.Delay <= 0 || options.From || options.BySpeed) run->BeginNow();
    if (options.ByHand) return Motion(std::move(run));
    return target.Memory()->In().Get<Motions>().Play(std::move(run));
}
