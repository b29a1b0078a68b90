#pragma once
#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Task.h"

class Line;

// Particles that run in a straight line from one place to another.
class LaserControllerMerge : public Component
{
public:
    Task<> PlayLaser(Vector3 start, Vector3 end, CancelToken until);  // a new one takes over
    void ResetTrail();

    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _trail;  // with the particles
    Ref<Line> _lineRenderer;  // may be none; it waits at the start
    float _duration = 0.5f;   // seconds
};
