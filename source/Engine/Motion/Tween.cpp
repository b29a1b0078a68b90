#include "Engine/Draw/Renderer.h"
#include "Engine/Motion/ValueTween.h"

Motion Animate(
    Object& owner, float from, float to, double seconds, std::function<void(float)> set, MotionOptions options)
{
    return PlayValue(
        owner, to, seconds, options, [from] { return from; }, std::move(set));
}

Motion Fade(IFades& target, float to, double seconds, MotionOptions options)
{
    return PlayValue(
        dynamic_cast<Object&>(target), to, seconds, options, [&target] { return target.FadeLevel(); },
        [&target](float value) { target.FadeTo(value); });
}

Motion Fill(IFills& target, float to, double seconds, MotionOptions options)
{
    return PlayValue(
        dynamic_cast<Object&>(target), to, seconds, options, [&target] { return target.FillLevel(); },
        [&target](float value) { target.FillTo(value); });
}

Motion Tint(Renderer& target, Colour to, double seconds, MotionOptions options)
{
    return PlayValue(
        target, to, seconds, options, [&target] { return target.Tint; },
        [&target](Colour value) { target.Tint = value; });
}

Motion Glow(Renderer& target, Colour to, double seconds, MotionOptions options)
{
    return PlayValue(
        target, to, seconds, options, [&target] { return target.Glow; },
        [&target](Colour value) { target.Glow = value; });
}

Motion Fade(Renderer& target, float to, double seconds, MotionOptions options)
{
    return PlayValue(
        target, to, seconds, options, [&target] { return target.Tint.A; },
        [&target](float value) { target.Tint.A = value; });
}
