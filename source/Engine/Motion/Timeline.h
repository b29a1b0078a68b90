#pragma once
#include "Engine/Motion/Motions.h"
#include "Engine/Motion/TimelineClip.h"
#include "Engine/Services/Topic.h"

struct TimelineStopped
{};

// Plays the clips that follow it on its object, up to the next timeline: at their times, or one after another.
class Timeline : public Component
{
public:
    int Loops = 1;  // below 0: endless
    bool PlayWhenEnabled = false, StopWhenHidden = false;
    bool Unscaled = false;  // real time

    // Stops a running play. From the start its clips are fresh and take their start values anew; otherwise it goes on
    // from where it stands. Backwards leads to the start values, also when it was never played before.
    Motion Play(double speed = 1, bool fromStart = true);
    Motion PlayBackwards(double speed = 1, bool fromEnd = true);
    void Stop();      // where it stands
    void Complete();  // at its end
    void Pause();
    void Resume();

    bool IsPlaying() const { return _run.IsRunning(); }
    double Length() const;  // seconds with its loops
    double Place() const { return _place; }
    void SetPlace(double seconds);                    // shows that moment, running or not
    void Restore();                                   // every value its clips change, as when the object was made
    Topic<TimelineStopped> Stopped;                   // however it ended, after its clips were told
    const std::vector<TimelineClip*>& Clips() const;  // in order of time

    void OnEnabled() override
    {
        if (PlayWhenEnabled) Play();
    }
    void OnDisabled() override
    {
        if (StopWhenHidden) Stop();
    }
    void Destroyed() override { Stop(); }
    void Fields(FieldList& f) override;
    void Actions(ActionList& a) override;

private:
    class Run;
    void Arrange() const;
    Motion Start(double speed);
    void EndForReplay();
    void MoveTo(double place, bool jumps = false);
    void Sweep(double to, bool jumps);
    void Leave(TimelineClip& clip);
    void End();
    template <class Action> void Tell(Action&& action);

    Service<Motions> _motions;
    mutable std::vector<TimelineClip*> _clips;  // of the same object: they live as long as the timeline
    mutable double _loopLength = -1;            // below 0: not arranged yet
    double _place = 0;
    double _playhead = Before;  // up to where the clips have seen the current loop
    Motion _run;
    uint64_t _play = 0;  // a clip may stop or restart the play it is in
    bool _isStopped = true, _isEndingForReplay = false;
    static constexpr double Before = -1;
};
