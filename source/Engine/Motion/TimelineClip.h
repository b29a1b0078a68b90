#pragma once
#include "Engine/Scene/Scene.h"

// What a timeline does to one object for a while. Clips are authored after their timeline, on the same object.
class TimelineClip : public Component
{
public:
    double At = -1;      // seconds from the start; below 0: when all before it are over
    bool Joins = false;  // instead: together with the one before it
    double Pause = 0;    // seconds added to either
    double Length = 0;
    Ref<SceneObject> Target;  // none: the timeline's own

    SceneObject* Bound() const { return _isBound ? Target.Get() : &Owner(); }  // none once it is gone
    void Fields(FieldList& f) override;
    void Created() override;

protected:
    friend class Timeline;
    virtual void Begin() {}                                    // a fresh play: what an earlier one left does not count
    virtual void Show(SceneObject* target, double place) = 0;  // in every frame in which it is active; seconds
    virtual void Leave() {}                 // it is no longer active, or the timeline pauses or stops
    virtual void Stop() {}                  // the timeline has stopped
    virtual void Remember(SceneObject&) {}  // what it changes, when the object is made
    virtual void Restore(SceneObject&) {}
    virtual bool IsEvent() const { return false; }  // such as a sound: not when the timeline jumps over it
    bool IsBackwards() const { return _isBackwards; }

private:
    double _from = 0, _to = 0;
    bool _isBound = false, _isActive = false, _isBackwards = false;
};
