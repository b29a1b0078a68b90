#pragma once
#include "Engine/Interface/Group.h"
#include "Engine/Motion/Tween.h"

constexpr double FadeAwayTime = 0.15;  // seconds

// Ends a notice, or a part of a lesson. Touches pass through as soon as it begins to go.
inline void FadeAway(SceneObject& part)
{
    auto& group = part.Get<Group>();
    group.BlocksPointer = false;
    Fade(group, 0, FadeAwayTime);
    part.Destroy(FadeAwayTime);
}
