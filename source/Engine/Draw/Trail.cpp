#include "Engine/Draw/Trail.h"

void Trail::LateUpdate()
{
    double now = Owner().Loop().Time();
    while (!_points.empty() && now - _points.front().Begun > Time) _points.pop_front();
    Mark();
}

void Trail::Mark()
{
    Vector3 here = Owner().Position();
    if (_points.empty() || (here - _points.back().Place).SquaredLength() > 1e-6f)
        _points.push_back({here, Owner().Loop().Time()});
}

void Trail::Draw(Brush& brush)
{
    _places.clear();
    _widths.clear();
    _colours.clear();
    const Transform& world = Owner().World();
    float unit = Placement::Of(world).Scale();
    if (unit <= 0 || _points.size() < 2) return;
    double now = Owner().Loop().Time();
    for (const Point& point : _points)
    {
        float age = float(std::clamp((now - point.Begun) / std::max(Time, 1e-3), 0.0, 1.0));
        _places.push_back(world.Undo(point.Place));
        _widths.push_back((Width + (EndWidth - Width) * age) / unit);
        _colours.push_back(Lerp(White, EndTint, age));
    }
    brush.Band(_places, _widths, _colours);
}

void Trail::Fields(FieldList& f)
{
    Renderer::Fields(f);
    f.FIELDS(Time, Width, EndWidth, EndTint);
}
