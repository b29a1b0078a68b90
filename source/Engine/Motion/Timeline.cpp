#include "Engine/Motion/Timeline.h"
#include <cmath>

void TimelineClip::Fields(FieldList& f) { f.FIELDS(At, Joins, Pause, Length, Target); }

void TimelineClip::Created()
{
    _isBound = bool(Target);
    Remember(*Bound());
}

void Timeline::Fields(FieldList& f) { f.FIELDS(Loops, PlayWhenEnabled, StopWhenHidden, Unscaled); }

void Timeline::Actions(ActionList& a)
{
    a("Stop", &Timeline::Stop)("Complete", &Timeline::Complete)("Pause", &Timeline::Pause)("Resume", &Timeline::Resume);
}

// A clip that fails stops no other.
template <class Action> void Timeline::Tell(Action&& action)
{
    try
    {
        action();
    }
    catch (const Gone&)
    {}  // the clip's target was destroyed with its object
    catch (...)
    {
        Log::Exception(std::current_exception(), "in a timeline of " + Owner().Name);
    }
}

// What the service moves while the timeline plays.
class Timeline::Run final : public Motion::Run
{
public:
    Run(Timeline& of, double speed) : Motion::Run(of, of._loopLength, of.Loops, Kind::Timeline), _of(of)
    {
        StartAt(of._place);
        Speed = speed;
        Unscaled = of.Unscaled;
    }

private:
    void Show(double place) override
    {
        if (IsCompleting() && _of.Loops < 0)
            place = std::nextafter(place, 0.0);  // the end of this loop, not the start of the next
        _of.MoveTo(place, IsCompleting());
    }
    void Stopped() override { _of.End(); }
    Timeline& _of;
};

// Finds its clips and settles when each begins.
void Timeline::Arrange() const
{
    if (_loopLength >= 0) return;
    double end = 0, before = 0;
    bool isMine = false;
    for (Component* component : Owner().All<Component>())
    {
        if (dynamic_cast<Timeline*>(component)) isMine = component == this;
        auto* clip = dynamic_cast<TimelineClip*>(component);
        if (!clip || !isMine) continue;
        before = clip->_from = (clip->At >= 0 ? clip->At : clip->Joins ? before : end) + clip->Pause;
        clip->_to = clip->_from + clip->Length;
        end = std::max(end, clip->_to);
        _clips.push_back(clip);
    }
    std::stable_sort(_clips.begin(), _clips.end(), [](auto* a, auto* b) { return a->_from < b->_from; });
    _loopLength = end;
}

const std::vector<TimelineClip*>& Timeline::Clips() const
{
    Arrange();
    return _clips;
}

double Timeline::Length() const
{
    Arrange();
    return Loops < 0 ? std::numeric_limits<double>::infinity() : _loopLength * std::max(Loops, 1);
}

// ---- running ----

Motion Timeline::Play(double speed, bool fromStart)
{
    Arrange();
    if (fromStart)
    {
        Stop();
        for (TimelineClip* clip : _clips) clip->Begin();
        _place = 0;
        _playhead = Before;
    }
    else
    {
        EndForReplay();
        if (_place == 0) _playhead = Before;
    }
    return Start(std::abs(speed));
}

Motion Timeline::PlayBackwards(double speed, bool fromEnd)
{
    Arrange();
    EndForReplay();
    double end = Loops < 0 ? std::nextafter(_loopLength, 0.0) : Length();
    if (fromEnd)
    {
        if (_isStopped) _playhead = Before;  // clips without a start value take it on the way
        MoveTo(end, true);
        _playhead = _loopLength + 1;
    }
    return Start(-std::abs(speed));
}

Motion Timeline::Start(double speed)
{
    auto run = std::make_shared<Run>(*this, speed);
    _run = _motions->Play(run);
    Motion started = _run;  // the first frame of this run may start another run
    run->MoveTo(_place);
    return started;
}

// Ends the running play for one that goes on with the same clips.
void Timeline::EndForReplay()
{
    ++_play;
    _isEndingForReplay = true;
    _run.Kill();
    _isEndingForReplay = false;
}

void Timeline::Stop()
{
    if (_run.IsRunning()) _run.Kill();
    else if (!_isStopped) End();  // only its place was set
}

void Timeline::Complete()
{
    if (_run.IsRunning()) _run.Complete();
}

void Timeline::Pause()
{
    _run.Pause();
    for (TimelineClip* clip : _clips) Leave(*clip);
}

void Timeline::Resume() { _run.Resume(); }

void Timeline::SetPlace(double seconds)
{
    Arrange();
    if (_run.IsRunning()) _run.SetPlace(seconds);
    else MoveTo(std::clamp(seconds, 0.0, Length()));
}

void Timeline::Restore()
{
    Arrange();
    Stop();
    for (TimelineClip* clip : _clips)
    {
        clip->Begin();
        if (SceneObject* target = clip->Bound()) clip->Restore(*target);
    }
}

void Timeline::End()
{
    _run = {};  // nobody needs it any more, and it may be long until the next play
    if (!_isEndingForReplay)
    {
        ++_play;
        for (TimelineClip* clip : _clips) Leave(*clip);
        if (!std::exchange(_isStopped, true))
            for (size_t i = _clips.size(); i-- > 0;)
                Tell([&] { _clips[i]->Stop(); });  // what was changed last is put back first
    }
    Stopped.Publish();
}

// ---- one moment ----

void Timeline::MoveTo(double place, bool jumps)
{
    auto loopOf = [&](double at) {
        double loop = _loopLength > 0 ? std::floor(at / _loopLength) : 0;
        return at >= Length() && loop > 0 ? loop - 1 : loop;  // the end belongs to the last one
    };
    double before = loopOf(_place), loop = loopOf(place);
    uint64_t play = _play;
    _place = place;
    _isStopped = false;
    if (loop != before)
    {
        Sweep(loop > before ? _loopLength : 0, jumps);
        if (play != _play) return;
        _playhead = loop > before ? Before : _loopLength + 1;
    }
    Sweep(place - loop * _loopLength, jumps);
}

// Shows every clip that lies on the way, however short it is, and leaves those that are over.
void Timeline::Sweep(double to, bool jumps)
{
    double from = std::exchange(_playhead, to);
    uint64_t play = _play;
    bool isBackwards = to < from;
    for (size_t i = 0; i < _clips.size() && play == _play; ++i)
    {
        TimelineClip& clip = *_clips[isBackwards ? _clips.size() - 1 - i : i];
        bool isMoment = clip._from == clip._to;
        bool isTouched = isBackwards ? clip._from < from && clip._to >= to
                                     : (isMoment ? clip._from > from : clip._to > from) && clip._from <= to;
        if (!isTouched || (jumps && clip.IsEvent())) continue;
        clip._isActive = true;
        clip._isBackwards = isBackwards;
        Tell([&] { clip.Show(clip.Bound(), std::clamp(to - clip._from, 0.0, clip.Length)); });
        if (play == _play && (isBackwards ? to <= clip._from : to >= clip._to)) Leave(clip);
    }
}

void Timeline::Leave(TimelineClip& clip)
{
    if (std::exchange(clip._isActive, false)) Tell([&] { clip.Leave(); });
}
