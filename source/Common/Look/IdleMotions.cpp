#include "Common/Look/IdleMotions.h"
#include <cmath>

void IdleMotion::Update()
{
    if (_seconds <= 0) return;
    _time = std::fmod(_time + float(Owner().Loop().Delta()), _seconds);
    Show(_amount * Wave(_time / _seconds));
}

void IdleMotion::Show(float value)
{
    if (value != _shown) Change(std::exchange(_shown, value), value);
}

float IdleMotion::Wave(float round) const { return std::sin(Radians(360 * round)); }

float Pulse::Wave(float round) const
{
    constexpr float Swelling = 0.6f;  // of a round
    return round < Swelling ? (1 - std::cos(Radians(360 * round / Swelling))) / 2 : 0;
}

void Pulse::Change(float from, float to) { Owner().SetLocalScale(Owner().LocalScale() * ((1 + to) / (1 + from))); }

void Breathe::Change(float from, float to)
{
    const float taller = (1 + to) / (1 + from);
    Owner().SetLocalScale(Owner().LocalScale() * Vector3{1 / taller, taller, 1});
}

void Spin::Change(float from, float to) { Owner().SetLocalRotation(Owner().LocalRotation() + to - from); }

void Sway::Change(float from, float to) { Owner().SetLocalRotation(Owner().LocalRotation() + to - from); }

void Drift::Change(float from, float to)
{
    Owner().SetLocalPosition(Owner().LocalPosition() + Vector3{to - from, 0, 0});
}

void Bob::Change(float from, float to) { Owner().SetLocalPosition(Owner().LocalPosition() + Vector3{0, to - from, 0}); }
