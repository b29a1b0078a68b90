#pragma once
#include "Engine/Interface/Group.h"
#include "Engine/Motion/Tween.h"

constexpr double LessonFadeTime = 0.15;  // seconds

// Ends a part of a lesson, or a notice. The parts go together, and let touches through as soon as they begin to.
inline void FadeAway(SceneObject& part)
{
    auto& group = part.Get<Group>();
    group.BlocksPointer = false;
    Fade(group, 0, LessonFadeTime);
    part.Destroy(LessonFadeTime);
}
