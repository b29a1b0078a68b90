#pragma once
#include "Engine/Motion/TweenRun.h"

inline double Between(float a, float b) { return std::abs(b - a); }
inline double Between(Vector2 a, Vector2 b) { return (b - a).Length(); }
inline double Between(Vector3 a, Vector3 b) { return (b - a).Length(); }
inline double Between(const Colour& a, const Colour& b)
{
    return std::max({std::abs(b.R - a.R), std::abs(b.G - a.G), std::abs(b.B - a.B), std::abs(b.A - a.A)});
}
inline float Mix(float from, float to, float share) { return from + (to - from) * share; }
inline Vector2 Mix(Vector2 from, Vector2 to, float share) { return Lerp(from, to, share); }
inline Vector3 Mix(Vector3 from, Vector3 to, float share) { return Lerp(from, to, share); }
inline Colour Mix(const Colour& from, const Colour& to, float share) { return Lerp(from, to, share); }
inline float Sum(float a, float b) { return a + b; }
inline Vector2 Sum(Vector2 a, Vector2 b) { return a + b; }
inline Vector3 Sum(Vector3 a, Vector3 b) { return a + b; }
inline Colour Sum(const Colour& a, const Colour& b) { return {a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A}; }
inline float Rounded(float value) { return std::round(value); }
inline Vector2 Rounded(Vector2 value) { return {std::round(value.X), std::round(value.Y)}; }
inline Vector3 Rounded(Vector3 value) { return {std::round(value.X), std::round(value.Y), std::round(value.Z)}; }
inline Colour Rounded(const Colour& value) { return value; }

// From the value that "get" answers when it begins to a given one, through "set".
template <class T, class Get, class Set> class ValueTween final : public TweenRun
{
public:
    ValueTween(const Object& target, T to, double seconds, const MotionOptions& options, Get get, Set set)
        : TweenRun(target, seconds, options), _to(to), _get(std::move(get)), _set(std::move(set)) {}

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
    return Play(target, std::make_shared<ValueTween<T, Get, Set>>(target, to, seconds, options, std::move(get), std::move(set)), options);
}
