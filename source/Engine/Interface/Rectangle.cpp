#include "Engine/Interface/Rectangle.h"
#include "Engine/Draw/Text.h"
#include "Engine/Interface/Layout.h"

Vector2 Rectangle::Size() const
{
    const Rectangle* around = Parent();
    const Vector2 size = around ? around->Size() * (_anchorMax - _anchorMin) + _sizeDelta : _sizeDelta;
    return {_maxWidth > 0 ? std::min(size.X, _maxWidth) : size.X, size.Y};
}

Rectangle* Rectangle::Parent() const
{
    if (_isPlaced) return _parent.Get();
    return Owner().Parent() ? Owner().Parent()->Find<Rectangle>() : nullptr;  // inside a template
}

Vector2 Rectangle::AnchoredPosition() const
{
    return _isPlaced ? MirroredWay(Vector2(Owner().LocalPosition()) - _reference) : _authored;
}

// Where the anchors' pivot lies, seen from the parent's own pivot.
Vector2 Rectangle::Reference() const
{
    const Rectangle* around = _parent.Get();
    if (!around) return {};
    return around->Size() * (Mirrored(_anchorMin + (_anchorMax - _anchorMin) * _pivot) - around->ShownPivot());
}

bool Rectangle::FindDirection()
{
    const bool around = _parent && _parent->_isMirroredInside;
    const bool own = around && !_keepsSide;
    const bool inside = _mirrors ? *_mirrors && _layout != nullptr && _layout->IsRightToLeft() : around;
    const bool changes = own != _isMirrored || inside != _isMirroredInside;
    _isMirrored = own;
    _isMirroredInside = inside;
    return changes;
}

void Rectangle::FollowDirection()
{
    if (!_isPlaced) return;
    const Vector2 anchored = AnchoredPosition();
    FindDirection();
    Place(anchored);
    FitText();
}

void Rectangle::Place(Vector2 anchored)
{
    _reference = Reference();
    const Vector2 place = _reference + MirroredWay(anchored);
    const Vector3 before = Owner().LocalPosition();
    if (place.X != before.X || place.Y != before.Y) Owner().SetLocalPosition({place, before.Z});
}

// Whatever changes here may move and size what is inside.
void Rectangle::ChangeTo(Vector2 anchored, auto&& change, bool tell)
{
    const Vector2 before = Size(), pivot = _pivot;
    change();
    if (!_isPlaced)
    {
        _authored = anchored;
        return;
    }
    Place(anchored);
    if (Size() == before && _pivot == pivot) return;
    PlaceChildren();
    if (tell) TellLayout();
}

void Rectangle::PlaceChildren()
{
    FitText();
    for (SceneObject* child : Owner().Children())
        if (auto* inner = child->Find<Rectangle>(); inner && inner->_isPlaced)
        {
            inner->Place(inner->AnchoredPosition());
            if (inner->_anchorMin == inner->_anchorMax) continue;
            inner->PlaceChildren();
            inner->TellLayout();
        }
}

void Rectangle::SetAnchors(Vector2 min, Vector2 max)
{
    ChangeTo(AnchoredPosition(), [&] {
        _anchorMin = min;
        _anchorMax = max;
    });
}

void Rectangle::SetPivot(Vector2 pivot)
{
    ChangeTo(AnchoredPosition(), [&] { _pivot = pivot; });
}

void Rectangle::SetAnchoredPosition(Vector2 position)
{
    if (_isPlaced) Place(position);
    else _authored = position;
}

void Rectangle::SetSizeDelta(Vector2 delta)
{
    if (delta.X == _sizeDelta.X && delta.Y == _sizeDelta.Y) return;
    ChangeTo(AnchoredPosition(), [&] { _sizeDelta = delta; });
}

void Rectangle::SetOffsetMin(Vector2 corner)
{
    const Vector2 by = corner - OffsetMin();
    ChangeTo(AnchoredPosition() + by * (Vector2{1, 1} - _pivot), [&] { _sizeDelta -= by; });
}

void Rectangle::SetOffsetMax(Vector2 corner)
{
    const Vector2 by = corner - OffsetMax();
    ChangeTo(AnchoredPosition() + by * _pivot, [&] { _sizeDelta += by; });
}

void Rectangle::SetSize(Vector2 size) { SetSizeDelta(_sizeDelta + size - Size()); }

void Rectangle::Take(Direction along, float from, float size)
{
    const Vector2 corner{0, 1};
    Vector2 place = AnchoredPosition(), delta = _sizeDelta;
    if (!(_anchorMin == corner && _anchorMax == corner)) delta = Size();
    if (along == Direction::Horizontal)
    {
        delta.X = size;
        place.X = from + size * _pivot.X;
    }
    else
    {
        delta.Y = size;
        place.Y = -from - size * (1 - _pivot.Y);
    }
    ChangeTo(
        place,
        [&] {
            _anchorMin = _anchorMax = corner;
            _sizeDelta = delta;
        },
        false);
}

void Rectangle::TakeSize(Direction along, float size)
{
    Vector2 delta = _sizeDelta;
    if (along == Direction::Horizontal) delta.X += size - Size().X;
    else delta.Y += size - Size().Y;
    ChangeTo(
        AnchoredPosition(), [&] { _sizeDelta = delta; }, false);
}

Bounds Rectangle::Inside() const
{
    const Vector2 size = Size(), pivot = ShownPivot();
    return {-size * pivot, size - size * pivot};
}

bool Rectangle::Contains(Vector2 world) const { return Inside().Contains(Owner().World().Undo(world)); }

void Rectangle::Created()
{
    const Vector2 authored = _authored;
    LifeState();  // layouts will ask for it: made now, it lies beside the rest of the copy
    _parent = Parent();
    _isPlaced = true;
    FindDirection();
    Place(authored);
    if (Text* text = Owner().Find<Text>()) text->Mirrored = _isMirroredInside;

    // Rows that a dialog adds while it is being created are there before the rectangle around them knows its direction.
    if (!_isMirroredInside) return;
    for (SceneObject* child : Owner().Children())
        if (const Rectangle* row = child->Find<Rectangle>(); row && row->_isPlaced)
            for (Rectangle* inner : child->AllInChildren<Rectangle>()) inner->FollowDirection();
}

void Rectangle::OnEnabled()
{
    FitText();
    TellLayout();
}

void Rectangle::OnDisabled()
{
    if (_parent) _parent->TellLayout();
}

void Rectangle::ParentChanged(bool keptPlace)
{
    if (!_isPlaced) return;
    const Vector2 anchored = AnchoredPosition(), before = Size();
    if (_parent) _parent->TellLayout();
    _parent = Owner().Parent() ? Owner().Parent()->Find<Rectangle>() : nullptr;
    const bool turns = FindDirection();
    if (keptPlace) _reference = Reference();
    else Place(anchored);
    if (turns)
        for (Rectangle* inner : Owner().AllInChildren<Rectangle>()) inner->FollowDirection();
    if (!(Size() == before)) PlaceChildren();
    TellLayout();
}

void Rectangle::FitText()
{
    Text* text = Owner().Find<Text>();
    if (!text) return;
    text->Box = Size();
    text->BoxPivot = ShownPivot();
    text->Mirrored = _isMirroredInside;
    if (_layout != nullptr) _layout->Watch(*text, *this);
}

void Rectangle::TellLayout()
{
    if (_layout != nullptr && Owner().IsActive()) _layout->Touch(*this);
}

void Rectangle::Fields(FieldList& f)
{
    f("AnchorMin", _anchorMin)("AnchorMax", _anchorMax)("Pivot", _pivot);
    f("AnchoredPosition", _authored)("SizeDelta", _sizeDelta);
    f("MaxWidth", _maxWidth)("Mirrors", _mirrors)("KeepsSide", _keepsSide);
}
