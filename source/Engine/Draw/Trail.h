#pragma once
#include "Engine/Draw/Brush.h"
#include <deque>

// Follows its object through the world and fades. Starts afresh whenever it is shown.
class Trail : public Renderer
{
public:
    double Time = 0.3;                 // seconds until a point has faded
    float Width = 0.3f, EndWidth = 0;  // in units of the world
    Colour EndTint{1, 1, 1, 0};

    void Clear() { _points.clear(); }
    void Mark();  // it passes here, also when its object moves on before the next picture
    void OnEnabled() override { Clear(); }
    void LateUpdate() override;
    void Draw(Brush& brush) override;
    void Fields(FieldList& f) override;

private:
    struct Point
    {
        Vector3 Place;
        double Begun;
    };
    std::deque<Point> _points;  // the newest last
    std::vector<Vector2> _places;
    std::vector<float> _widths;
    std::vector<Colour> _colours;
};
