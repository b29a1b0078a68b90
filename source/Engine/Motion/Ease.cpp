#include "Engine/Motion/Ease.h"
#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

namespace
{
constexpr double Pi = std::numbers::pi;

double Bounce(double x)  // of a ball that comes to rest at 1
{
    constexpr double width = 2.75, height = 7.5625;
    if (x < 1 / width) return height * x * x;
    double middle = x < 2 / width ? 1.5 : x < 2.5 / width ? 2.25 : 2.625;
    double floor = x < 2 / width ? 0.75 : x < 2.5 / width ? 0.9375 : 0.984375;
    x -= middle / width;
    return height * x * x + floor;
}

// The "In" form of each family; the others are made of it by turning it round.
double In(EaseName family, double x)
{
    constexpr double overshoot = 1.70158;
    switch (family)
    {
    case InSine: return 1 - std::cos(x * Pi / 2);
    case InQuad: return x * x;
    case InCubic: return x * x * x;
    case InQuart: return x * x * x * x;
    case InQuint: return x * x * x * x * x;
    case InExpo: return x <= 0 ? 0 : std::exp2(10 * x - 10);
    case InCirc: return 1 - std::sqrt(std::max(0.0, 1 - x * x));
    case InBack: return x * x * ((overshoot + 1) * x - overshoot);
    case InElastic: return x <= 0 || x >= 1 ? x : -std::exp2(10 * x - 10) * std::sin((10 * x - 10.75) * 2 * Pi / 3);
    case InBounce: return 1 - Bounce(1 - x);
    default: return x;
    }
}
}  // namespace

double Ease::Named(EaseName name, double x)
{
    if (x <= 0 || x >= 1) return x <= 0 ? 0 : 1;  // exactly, whatever the formula rounds to
    if (name == Linear) return x;
    if (name == OutQuad) return x * (2 - x);
    int place = int(name) - 1;
    auto family = EaseName(place / 3 * 3 + 1);
    switch (place % 3)
    {
    case 0: return In(family, x);
    case 1: return 1 - In(family, 1 - x);
    default: return x < 0.5 ? In(family, 2 * x) / 2 : 1 - In(family, 2 - 2 * x) / 2;
    }
}

Ease::Ease(std::vector<CurveKey> keys)
{
    if (keys.empty()) throw std::invalid_argument("a curve needs a key");
    _keys = std::make_shared<const std::vector<CurveKey>>(std::move(keys));
}

double Ease::OnCurve(double time) const
{
    auto next = std::find_if(_keys->begin(), _keys->end(), [&](const CurveKey& key) { return key.Time > time; });
    if (next == _keys->begin()) return next->Value;
    const CurveKey& from = next[-1];
    if (next == _keys->end()) return from.Value;
    double width = next->Time - from.Time, t = (time - from.Time) / width, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * from.Value + (t3 - 2 * t2 + t) * width * from.Out + (3 * t2 - 2 * t3) * next->Value +
           (t3 - t2) * width * next->In;
}
