#include "Gameplay/UI/LevelCamera.h"
#include "Engine/Interface/Canvas.h"

void LevelCamera::Look()
{
    Vector2 size = _screen->Size();
    Bounds safe = _screen->SafeArea();
    float unit = Canvas::ScaleOn(size);  // pixels
    float top = _top * unit + size.Y - safe.Max.Y, bottom = _bottom * unit + safe.Min.Y;
    float left = std::max(size.Y * 0.2f, size.Y - top - bottom);
    Vector2 board{std::max(float(_cells.X), _fewestColumns) * _cell + _frame, float(_cells.Y) * _cell + _frame};
    float pixels = std::min(size.X / board.X, left / board.Y);  // a unit
    auto& camera = Owner().Get<Camera>();
    camera.HalfHeight = size.Y * 0.5f / pixels;
    Owner().SetLocalPosition({0, (top - bottom) * 0.5f / pixels, Owner().LocalPosition().Z});
}

void LevelCamera::Fields(FieldList& f)
{
    f.FIELDS(_cell, _frame, _top, _bottom);
    f("_fewest", _fewestColumns);
}
