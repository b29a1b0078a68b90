#pragma once
#include "Engine/Motion/TweenRun.h"
#include <array>

// The arithmetic of everything that is tweened: numbers, vectors, colours, and scene properties as their parts.
using Parts = std::array<float, 4>;
template <class Action> Parts Each(const Parts& a, const Parts& b, Action action)
{
    return {action(a[0], b[0]), action(a[1], b[1]), action(a[2], b[2]), action(a[3], b[3])};
}
inline float Mix(float from, float to, float share) { return from + (to - from) * share; }
inline Colour Mix(const Colour& from, const Colour& to, float share) { return Lerp(from, to, share); }
inline Parts Mix(const Parts& from, const Parts& to, float share)
{
    return Each(from, to, [=](float a, float b) { return Mix(a, b, share); });
}
inline float Sum(float a, float b) { return a + b; }
inline Colour Sum(const Colour& a, const Colour& b) { return {a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A}; }
inline Parts Sum(const Parts& a, const Parts& b)
{
    return Each(a, b, [](float x, float y) { return x + y; });
}
inline float Rounded(float value) { return std::round(value); }
inline Colour Rounded(const Colour& value) { return value; }
inline Parts Rounded(const Parts& value)
{
    return Each(value, value, [](float x, float) { return std::round(x); });
}
inline double Between(float a, float b) { return std::abs(b - a); }
inline double Between(const Parts& a, const Parts& b)
{
    Parts way = Each(a, b, [](float x, float y) { return (y - x) * (y - x); });
    return std::sqrt(way[0] + way[1] + way[2] + way[3]);
}
inline double Between(const Colour& a, const Colour& b)
{
    return Between(Parts{a.R, a.G, a.B, a.A}, Parts{b.R, b.G, b.B, b.A});
}

// From the value that "get" answers when it begins to a given one, through "set".
template <class T, class Get, class Set> class ValueTween final : public TweenRun
{
public:
    ValueTween(const Object& target, T to, double seconds, const MotionOptions& options, Get get, Set set)
        : TweenRun(target, seconds, options), _to(to), _get(std::move(get)), _set(std::move(set))
    {}

private:
    void Begin() override
    {
        _from = _get();
        if (_options.Relative) _to = Sum(_from, _to);
        if (_options.From) std::swap(_from, _to);
        TweenRun::Begin();
        if (_options.From) Draw(0);
    }
    double Distance() const override { return Between(_from, _to); }
    void Draw(double share) override
    {
        T value = share == 1 ? _to : Mix(_from, _to, float(share));
        _set(_options.Whole ? Rounded(value) : value);
    }

    T _from{}, _to;
    Get _get;
    Set _set;
};

template <class T, class Get, class Set>
Motion PlayValue(const Object& target, T to, double seconds, const MotionOptions& options, Get get, Set set)
{
    return Play(target,
        std::make_shared<ValueTween<T, Get, Set>>(target, to, seconds, options, std::move(get), std::move(set)),
        options);
}
