#include "Common/Layout/LayoutHelpers.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Draw/Screen.h"

const NameTable& NamesOf(ActionType) { return EnumTable<ActionType>(); }

void UISafeArea::Created()
{
    if (!_rect) _rect = Owner().Get<Rectangle>();
    Apply();
    if (_safeAreaHeight == 0 && _recalculate) ApplyAgain().Forget();
}

void UISafeArea::Apply()
{
    float inset = std::max(0.0f, _screen->Size().Y - _screen->SafeArea().Max.Y + _areaOffset);
    if (_actionType == ActionType::MoveDown) _rect->SetAnchoredPosition(_rect->AnchoredPosition() - Vector2{0, inset});
    else _rect->SetOffsetMax(_rect->OffsetMax() - Vector2{0, inset});
    _safeAreaHeight = inset;
}

Task<> UISafeArea::ApplyAgain()
{
    co_await Frames(2, Life());
    Apply();
}

void UIComponentFitter::Started()
{
    if (!_trans) _trans = Owner().Find<Rectangle>();
    if (!_canvasRect)
        if (auto* canvas = Owner().FindInParents<Canvas>()) _canvasRect = canvas->Owner().Find<Rectangle>();
    FitUI();
    if (_recalculate) FitAgain().Forget();
}

Task<> UIComponentFitter::FitAgain()
{
    co_await Frames(2, Life());
    FitUI();
}

void UIComponentFitter::FitUI()
{
    if (!_trans || !_canvasRect) return;
    Vector2 around = _canvasRect->Size() + Vector2{float(_rectOffset.X), float(_rectOffset.Y)};
    float share = std::max(around.X / _orgSize.X, around.Y / _orgSize.Y);
    _trans->SetSizeDelta(_orgSize * share);
}

void UIComponentFitter::Fields(FieldList& f)
{
    f("trans", _trans)("CanvasRect", _canvasRect)("RectOffset", _rectOffset);
    f("orgSize", _orgSize)("_recalculate", _recalculate);
}

Task<> ComponentFollower::Begin()
{
    co_await Delay(0.11, Life());  // the panel has found its place by then
    if (!_panelRect) co_return;
    _lastPos = _panelRect->Owner().LocalPosition();
    _inited = true;
}

void ComponentFollower::LateUpdate()
{
    if (!_inited || !_panelRect) return;
    Vector3 now = _panelRect->Owner().LocalPosition();
    if (now == _lastPos) return;
    Owner().SetLocalPosition(Owner().LocalPosition() + (now - std::exchange(_lastPos, now)) * _moveSpeed);
}

void RedirectRectSize::Copy()
{
    Vector2 size = Owner().Get<Rectangle>().SizeDelta();
    if (_targetRect && !(_targetRect->SizeDelta() == size)) _targetRect->SetSizeDelta(size);
}

TransformInfo TransformInfo::Of(const Rectangle& r)
{
    return {r.AnchorMin(), r.AnchorMax(), r.AnchoredPosition(), r.SizeDelta(), r.Owner().LocalScale(),
        r.Owner().Rotation()};
}

void TransformInfo::ApplyTo(Rectangle& rectangle) const
{
    rectangle.SetAnchors(AnchorMin, AnchorMax);
    rectangle.SetAnchoredPosition(AnchoredPosition);
    rectangle.SetSizeDelta(SizeDelta);
    rectangle.Owner().SetRotation(Rotation);
    rectangle.Owner().SetLocalScale(Scale);
}

Motion DOMoveX(Rectangle& rectangle, float endValue, double seconds, bool snapping, bool unscaled)
{
    return Slide(rectangle.Owner(), {endValue, 0}, seconds, {.Only = Axes::X, .Unscaled = unscaled, .Whole = snapping});
}

Task<> WaitUntilDeactivation(Component& component)
{
    co_await WaitUntil([&] { return !component.Exists() || !component.IsActive(); });
}
