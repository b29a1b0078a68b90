#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Layout.h"

bool Canvas::IsRoot() const { return !Owner().Parent() || !Owner().Parent()->FindInParents<Canvas>(); }

float Canvas::Scale() const { return ScaleOn(_screen->Size()); }

Bounds Canvas::SafeArea() const
{
    const Vector2 middle = _screen->Size() * Owner().Get<Rectangle>().Pivot();
    const Bounds safe = _screen->SafeArea();
    return {(safe.Min - middle) / Scale(), (safe.Max - middle) / Scale()};
}

void Canvas::Created()
{
    _layout->Add(*this);
    if (!Owner().Find<Rectangle>()) Owner().Add<Rectangle>();
    Fit();
}

void Canvas::Fit()
{
    const Vector2 screen = _screen->Size();
    if (!IsRoot() || screen.X <= 0 || screen.Y <= 0) return;

    auto& rectangle = Owner().Get<Rectangle>();
    const Vector2 size = screen / Scale();
    rectangle.SetSizeDelta(size);
    float scale = Scale();
    Vector2 place = screen * rectangle.Pivot();
    if (Through)
    {
        scale = Through->HalfHeight * 2 / size.Y;
        place = Vector2(Through->Owner().Position()) + size * (rectangle.Pivot() - Vector2{0.5f, 0.5f}) * scale;
    }
    if (const SceneObject* parent = Owner().Parent()) place = parent->World().Undo(place);
    rectangle.SetAnchoredPosition(place);
    if (Owner().LocalScale().X != scale) Owner().SetLocalScale(scale);
}

void Canvas::Enter(DrawState& state, const Placement&) const
{
    const bool isRoot = IsRoot();
    if (isRoot)
    {
        state.Through = Through.Get();
        state.OnScreen = !Through;
    }
    if (!isRoot && !OwnOrder) return;
    if (!Layer.empty()) state.Layer = Layer;
    state.Order = Order;
}

void Canvas::Fields(FieldList& f) { f.FIELDS(Through, OwnOrder, Layer, Order, TakesPointer); }

Vector2 ToInside(const SceneObject& object, Vector2 pixel)
{
    const Camera* through = nullptr;
    bool isOnScreen = false;
    for (const SceneObject* at = &object; at; at = at->Parent())
        if (const auto* canvas = at->Find<Canvas>())
        {
            through = canvas->Through.Get();
            isOnScreen = !through;
        }
    if (isOnScreen) return object.World().Undo(pixel);
    if (!through) through = object.In().Get<Screen>().Main();
    return object.World().Undo(through ? through->ToWorld(pixel) : Vector3(pixel));
}
