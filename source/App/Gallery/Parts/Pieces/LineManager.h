#pragma once
#include "Engine/Draw/Line.h"

// Draws a line through places of the world, point by point.
class LineManager : public Component
{
public:
    void setActive(Vector3 place);  // shows the line, which begins here
    void SetPos(Vector3 place);     // leads it on to here
    void Desible();

    void Fields(FieldList& f) override { f.FIELDS(lineRenderer); }

private:
    Vector3 Inside(Vector3 place) const;
    Ref<Line> lineRenderer;
    size_t index = 0;  // of the point written last
};
