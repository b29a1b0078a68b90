#pragma once
#include "Engine/Base/Vector2Int.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Screen.h"

// Looks at the board so that it stands in the middle of what the panels above and below leave free, on any screen.
class LevelCamera : public Component
{
public:
    void Frame(Vector2Int cells)
    {
        _cells = cells;
        Look();
    }

    void Created() override { Look(); }
    void LateUpdate() override { Look(); }
    void Fields(FieldList& f) override;

private:
    void Look();

    float _cell = 1.1f, _frame = 0.8f;  // units
    float _fewestColumns = 7.6f;        // columns that fill the screen; narrower boards do not grow
    float _top = 350, _bottom = 226;    // taken by the panels, in units of a canvas
    Service<Screen> _screen;
    Vector2Int _cells{9, 9};
};
