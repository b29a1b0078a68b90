#include "Engine/Motion/Course.h"
#include <numbers>

PathCourse::PathCourse(const std::vector<Vector3>& through, PathType type)
{
    const int steps = type == PathType::Linear ? 1 : 10;
    auto at = [&](size_t i) { return through[std::min(i, through.size() - 1)]; };
    _points.push_back(through[0]);
    _reached.push_back(0);
    for (size_t i = 0; i + 1 < through.size(); ++i)
    {
        Vector3 b = at(i), c = at(i + 1);  // the ends get a neighbour in line with them
        Vector3 a = i ? at(i - 1) : b - (c - b), d = i + 2 < through.size() ? at(i + 2) : c + (c - b);
        for (int step = 1; step <= steps; ++step)
        {
            float t = float(step) / steps, t2 = t * t, t3 = t2 * t;
            Vector3 point =
                (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * t2 + (b * 3 - a - c * 3 + d) * t3) * 0.5f;
            _reached.push_back(_reached.back() + (point - _points.back()).Length());
            _points.push_back(point);
        }
    }
    _points.back() = through.back();
}

Vector3 PathCourse::At(double share) const
{
    if (share >= 1 || _points.size() == 1) return _points.back();
    double way = std::max(share, 0.0) * _reached.back();
    size_t next = std::upper_bound(_reached.begin(), _reached.end(), way) - _reached.begin();
    if (next >= _points.size()) return _points.back();
    double stretch = _reached[next] - _reached[next - 1];
    return Lerp(_points[next - 1], _points[next], float((way - _reached[next - 1]) / stretch));
}

SwingCourse SwingCourse::Punch(Vector3 by, int swings, float elasticity)
{
    SwingCourse course;
    course._offsets.push_back({});
    for (int i = 0; i < swings; ++i)
        course._offsets.push_back(by * ((1 - float(i) / float(swings)) * (i % 2 ? -elasticity : 1)));
    course._offsets.push_back({});
    return course;
}

SwingCourse SwingCourse::Shake(Vector3 strength, int swings, float randomness, bool fadesOut, uint32_t seed)
{
    auto random = [&]  // 0 to 1; the same seed shakes the same way
    {
        seed = seed * 1664525u + 1013904223u;
        return float(seed >> 8) / float(1u << 24);
    };
    SwingCourse course;
    course._offsets.push_back({});
    float angle = random() * 360;
    for (int i = 0; i < swings; ++i)
    {
        angle += 180 + (random() * 2 - 1) * randomness;
        float radians = angle * std::numbers::pi_v<float> / 180, fade = fadesOut ? 1 - float(i) / float(swings) : 1;
        float way = i % 2 ? -1.0f : 1.0f;  // the axis without a plane goes to and fro
        float depth = way * (1 - random() * std::min(randomness, 90.0f) / 180);
        course._offsets.push_back(strength * Vector3(std::cos(radians), std::sin(radians), depth) * fade);
    }
    course._offsets.push_back({});
    return course;
}

Vector3 SwingCourse::At(double share) const
{
    if (share <= 0 || share >= 1) return {};
    double place = share * double(_offsets.size() - 1);
    auto before = size_t(place);
    double part = Ease::Named(before == 0 ? OutSine : InOutSine, place - double(before));
    return Lerp(_offsets[before], _offsets[before + 1], float(part));
}
