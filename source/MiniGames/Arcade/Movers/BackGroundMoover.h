#pragma once
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"

// A strip of things that each drift on their own from the start of the first run, whatever becomes of it: clouds.
// One that has passed the end lines up behind the one before it, at half the width of the object's first sprite.
class BackGroundMoover : public Component
{
public:
    void Started() override;
    void Fields(FieldList& f) override;

private:
    void StartTile(size_t index);
    void RecycleIfPast(size_t index);

    std::vector<Ref<SceneObject>> _tiles;
    Vector3 _start, _end, _offset{-1, 0};
    float _speed = 1;  // units a second
    Ease _ease = Linear;

    std::vector<Motion> _motions;  // one for each tile
    float _spacing = 0;
};
