#pragma once
#include "Engine/Scene/Component.h"

// The short swelling of something that a reward has landed on. Many in a row never add up, and other motions of the
// object go on meanwhile.
class Bump : public Component
{
public:
    static void Play(SceneObject& object);

    void Update() override;
    void OnDisabled() override;

private:
    void Show(float swelling);

    float _time = 0, _swelling = 0;
};
