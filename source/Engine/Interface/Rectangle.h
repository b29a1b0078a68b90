#pragma once
#include "Engine/Motion/Moved.h"
#include "Engine/Scene/Scene.h"
#include <optional>

class Layout;
enum class Direction : uint8_t { Horizontal, Vertical };

// A place and a size relative to the rectangle around it. The anchors are points of the parent from 0 to 1, the pivot
// is one of the rectangle itself: its distance from the anchors is the anchored position, and the size delta is what
// the rectangle has beyond the span of its anchors. Sizes and places are right at once, whoever changed them.
//
// Everything is authored and set as it lies from left to right. Where the language runs the other way, a rectangle
// with "Mirrors": true shows all inside it mirrored, down to one that says false. "KeepsSide" exempts one's own place.
class Rectangle : public Component, public ISlides
{
public:
    Vector2 AnchorMin() const { return _anchorMin; }
    Vector2 AnchorMax() const { return _anchorMax; }
    Vector2 Pivot() const { return _pivot; }
    Vector2 AnchoredPosition() const;
    Vector2 SizeDelta() const { return _sizeDelta; }
    Vector2 OffsetMin() const { return AnchoredPosition() - _sizeDelta * _pivot; }  // lower left corner
    Vector2 OffsetMax() const { return OffsetMin() + _sizeDelta; }                  // upper right corner

    void SetAnchors(Vector2 min, Vector2 max);
    void SetPivot(Vector2 pivot);
    void SetAnchoredPosition(Vector2 position);
    void SetSizeDelta(Vector2 delta);
    void SetOffsetMin(Vector2 corner);
    void SetOffsetMax(Vector2 corner);

    Vector2 Size() const;
    void SetSize(Vector2 size);
    void SetWidth(float width) { SetSize({width, Size().Y}); }
    void SetHeight(float height) { SetSize({Size().X, height}); }

    Bounds Inside() const;               // around its own pivot, in its own units
    bool Contains(Vector2 world) const;  // also when turned or mirrored
    Rectangle* Parent() const;           // none at the top of a canvas

    bool IsMirroredInside() const { return _isMirroredInside; }  // its children, its text and its fill
    Vector2 ShownPivot() const { return Mirrored(_pivot); }

    // What its layout gives it: the distance of its near side from the parent's upper left corner, and its size.
    void Take(Direction along, float from, float size);
    void TakeSize(Direction along, float size);

    void Created() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void ParentChanged(bool keptPlace) override;
    void Fields(FieldList& f) override;

private:
    Vector2 SlidePlace() const override { return AnchoredPosition(); }
    void SlideTo(Vector2 place) override { SetAnchoredPosition(place); }
    Vector2 Mirrored(Vector2 share) const { return {_isMirrored ? 1 - share.X : share.X, share.Y}; }
    Vector2 MirroredWay(Vector2 way) const { return {_isMirrored ? -way.X : way.X, way.Y}; }
    bool FindDirection();    // answers whether it has changed
    void FollowDirection();  // of the language and of its parent, with all inside
    Vector2 Reference() const;
    void Place(Vector2 anchored);
    void ChangeTo(Vector2 anchored, auto&& change, bool tell = true);
    void PlaceChildren();
    void TellLayout();
    void FitText();

    Vector2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f}, _sizeDelta{100, 100};
    float _maxWidth = 0;  // it stretches no further in a wide window; 0: no limit
    Vector2 _authored;    // anchored position in the template
    Vector2 _reference;   // the anchors' point when it was last placed
    Ref<Rectangle> _parent;
    Service<Layout> _layout;
    std::optional<bool> _mirrors;  // none: as its parent
    bool _keepsSide = false;
    bool _isMirrored = false, _isMirroredInside = false;
    bool _isPlaced = false, _isWatched = false;
    friend class Layout;
};
