#pragma once
#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Loop.h"

// A beam: a light with a trail that shoots from one place to another.
class LaserController : public Component
{
public:
    Task<> PlayLaser(
        Vector3 startPos, Vector3 endPos, CancelToken token);  // ends when it has arrived, or quietly before
    void ResetTrail();
    Task<> FadeAway();  // and back to its pool
    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _trail;
    float _duration = 0.18f, _fadeTime = 0.13f;  // seconds
};
