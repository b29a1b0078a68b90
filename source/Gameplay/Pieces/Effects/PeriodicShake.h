#pragma once
#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Loop.h"

struct ShakeParams
{
    float Duration = 0.5f, Speed = 3, Magnitude = 0.1f, Delay = 0.5f;  // real seconds, radians, units
    void Fields(auto& f) { f("Duration", Duration)("Speed", Speed)("Magnitude", Magnitude)("Delay", Delay); }
};

// Lets its object sway about its place: for blasts. It rests at 0, 0 of its parent.
class PeriodicShake : public Component
{
public:
    ShakeParams Params;                       // for callers that pass none
    void PlayShake(const ShakeParams& with);  // in place of one that still runs

    void Destroyed() override { _running.Cancel(); }
    void Fields(FieldList& f) override { f("ShakeParams", Params); }

private:
    Task<> Shake(ShakeParams with, CancelToken token);
    void Rest();
    CancelSource _running;
    std::optional<Vector3> _rest;  // while it is away from it
};
