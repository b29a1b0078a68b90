#pragma once
#include <cstdint>
#include <memory>
#include <vector>

// The named curves from 0 to 1 that a motion can follow.
enum class EaseName : uint8_t {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce
};
using enum EaseName;

// A point of an authored curve, with the slopes it is entered and left by.
struct CurveKey
{
    float Time = 0, Value = 0, In = 0, Out = 0;
    void Fields(auto& f) { f("Time", Time)("Value", Value)("In", In)("Out", Out); }
};

class Ease
{
public:
    Ease(EaseName name = OutQuad) : _name(name) {}
    explicit Ease(std::vector<CurveKey> keys);  // in order of time

    double At(double unit) const { return _keys ? OnCurve(unit) : Named(_name, unit); }
    EaseName Name() const { return _name; }
    const std::vector<CurveKey>* Keys() const { return _keys.get(); }  // null for a named one
    static double Named(EaseName name, double unit);

private:
    double OnCurve(double time) const;

    EaseName _name = Linear;
    std::shared_ptr<const std::vector<CurveKey>> _keys;
};
