#pragma once
#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Task.h"

class RowSnap;

// Moves a camera, or the backdrop that one would see, in step with the list that this component stands in.
class MergeCameraController : public Component
{
public:
    void Started() override { BeginWhenOpen().Forget(); }
    void Update() override;
    void Fields(FieldList& f) override;

private:
    Task<> BeginWhenOpen();

    Ref<SceneObject> _cameraTrans;
    float _moveSpeed = 1;  // its share of the list's way

    Ref<RowSnap> _vss;  // none before it follows
    Vector3 _lastPos;
};
