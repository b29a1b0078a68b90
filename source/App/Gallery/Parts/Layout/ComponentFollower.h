#pragma once
#include "Engine/Interface/Rectangle.h"
#include "Engine/Tasks/Loop.h"

// Moves as another panel moves, faster or slower: scenery at another depth.
class ComponentFollower : public Component
{
public:
    void SetTarget(Rectangle& panel) { _panelRect = panel; }
    void Started() override { Begin().Forget(); }
    void LateUpdate() override;
    void Fields(FieldList& f) override { f.FIELDS(_panelRect, _moveSpeed); }

private:
    Task<> Begin();

    Ref<Rectangle> _panelRect;
    float _moveSpeed = 1;
    Vector3 _lastPos;
    bool _inited = false;
};
