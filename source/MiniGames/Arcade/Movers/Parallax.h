#pragma once
#include "Engine/Scene/Scene.h"

// A far layer on a canvas that stands before a camera: it sinks as that camera rises.
class Parallax : public Component
{
public:
    void Started() override;
    void LateUpdate() override;
    void Fields(FieldList& f) override { f("Amount", _amount); }

private:
    float _amount = 20;  // units of the canvas for one of the world
    Ref<SceneObject> _camera;
    float _cameraStartY = 0;
    Vector2 _startPos;
};
