#pragma once
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"

// Lets a camera, or what holds it, drift at an even speed. Disabled in its template, it waits until it is enabled.
class CameraStaticMover : public Component
{
public:
    float Speed = 1;              // units a second
    int Delay = 0;                // seconds
    Vector3 Direction{0, 10, 0};  // a world point that the camera moves towards and past

    void ResetIt();  // back to where it started, and off again after its delay
    void Stop() { _drift.Kill(); }

    void Created() override { _startPos = Owner().Position(); }
    void Started() override { ResetIt(); }
    void Fields(FieldList& f) override { f.FIELDS(Speed, Delay, Direction); }

private:
    Vector3 _startPos;
    Motion _drift;
};
