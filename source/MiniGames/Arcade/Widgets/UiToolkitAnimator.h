#pragma once
#include "Engine/Interface/Group.h"
#include "Engine/Motion/Tween.h"

// Effects of what lies on a canvas. Each answers its motion.
struct UiToolkitAnimator
{
    static Motion DoFade(SceneObject& element, double seconds, float opacity)
    {
        return Fade(element.Get<Group>(), opacity, seconds);
    }
    static Motion DoWrongEffect(SceneObject& element)  // two red flashes
    {
        return Tint(element.Get<Renderer>(), {1, 0, 0, 1}, 0.1, {.Loops = 4, .Loop = LoopKind::BackAndForth});
    }
    static Motion DoCorrectEffect(SceneObject& element)  // it sways
    {
        return Punch(element, Property::LocalRotation, {0, 0, 3}, 2);
    }
};
