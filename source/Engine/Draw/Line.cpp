#include "Engine/Draw/Line.h"

void Line::Draw(Brush& brush)
{
    _points.assign(Points.begin(), Points.end());
    _widths.clear();
    _colours.clear();
    for (size_t i = 0; i < Points.size(); ++i)
    {
        float t = Points.size() > 1 ? float(i) / float(Points.size() - 1) : 0;
        _widths.push_back(Width + ((EndWidth < 0 ? Width : EndWidth) - Width) * t);
        _colours.push_back(Lerp(White, EndTint, t));
    }
    brush.Band(_points, _widths, _colours);
}

Bounds Line::LocalExtent() const
{
    if (Points.empty()) return {};
    Bounds box{Points[0], Points[0]};
    for (Vector2 point : Points) box = box.With({point, point});
    float half = std::max(Width, EndWidth) / 2;
    return {box.Min - Vector2{half, half}, box.Max + Vector2{half, half}};
}

void Line::Fields(FieldList& f)
{
    Renderer::Fields(f);
    f.FIELDS(Width, EndWidth, EndTint);
    f("Points", Points, Replace);
}
