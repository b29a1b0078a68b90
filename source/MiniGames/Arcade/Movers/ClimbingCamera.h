#pragma once
#include "Engine/Scene/Scene.h"

// Lifts a camera after a climbing figure, and never lowers it. What holds the camera may move it as well.
class ClimbingCamera : public Component
{
public:
    void ResetIt() { Owner().SetLocalPosition(_startPos); }

    void Created() override { _startPos = Owner().LocalPosition(); }
    void LateUpdate() override;
    void Fields(FieldList& f) override { f("Target", _target)("Lead", _lead); }

private:
    Ref<SceneObject> _target;
    float _lead = 0;  // units that it stays above the target at least
    Service<FrameLoop> _loop;
    Vector3 _startPos;
};
