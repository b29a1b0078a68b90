#include "Engine/Motion/ValueTween.h"

Motion Animate(Object& owner, float from, float to, double seconds, std::function<void(float)> set, MotionOptions options)
{
    return PlayValue(owner, to, seconds, options, [from] { return from; }, std::move(set));
}
