#pragma once
#include "Engine/Draw/Brush.h"

// A line through points in units of its object.
class Line : public Renderer
{
public:
    std::vector<Vector3> Points;
    float Width = 0.1f;   // at its start
    float EndWidth = -1;  // below 0: the same
    Colour EndTint;       // multiplied with the tint towards its end

    void Draw(Brush& brush) override;
    Bounds LocalExtent() const override;
    void Fields(FieldList& f) override;

private:
    std::vector<Vector2> _points;
    std::vector<float> _widths;
    std::vector<Colour> _colours;
};
