#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Screen.h"

Placement Camera::View() const
{
    Vector2 size = _into ? _into->Size : _screen->Size();
    float pixels = size.Y / (2 * std::max(HalfHeight, 1e-4f));
    Placement eye = Placement::Of(Owner().World());
    Vector2 origin = eye.Undo({}), right = eye.Undo({1, 0}) - origin, up = eye.Undo({0, 1}) - origin;
    return {right * pixels, up * pixels, origin * pixels + size * 0.5f};
}

void Camera::OnEnabled() { _screen->Add(*this); }
void Camera::OnDisabled() { _screen->Remove(*this); }
void Camera::Fields(FieldList& f) { f.FIELDS(HalfHeight, Order, Background); }
