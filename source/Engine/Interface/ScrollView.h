#pragma once
#include "Engine/Draw/Renderer.h"
#include "Engine/Interface/PointerEvents.h"
#include "Engine/Interface/Rectangle.h"

enum class ScrollEnds : uint8_t { Elastic, Clamped };

// A window onto a larger content, shown and touched only inside its own rectangle. Code may move the content at any
// time: what it sets counts, and a throw that is under way ends.
class ScrollView : public DrawGroup, public IPointerDown, public IPointerDragBegin, public IPointerDrag,
                   public IPointerDragEnd, public IPointerScroll
{
public:
    Ref<Rectangle> Content;
    bool Horizontal = false, Vertical = true;
    ScrollEnds Ends = ScrollEnds::Elastic;
    bool Inertia = true;

    Vector2 NormalisedPosition() const;                         // 0 to 1: left to right, bottom to top
    void SetNormalisedPosition(Vector2 place);
    Vector2 Velocity() const { return _velocity; }              // units a second
    void Stop() { _velocity = {}; }
    bool IsDragged() const { return _isDragged; }
    void Show(const Rectangle& item);                           // moves it into the middle, as far as the ends allow

    void Enter(DrawState& state, const Placement& place) const override;
    void PointerDown(PointerEvent& event) override;
    void PointerDragBegin(PointerEvent& event) override;
    void PointerDrag(PointerEvent& event) override;
    void PointerDragEnd(PointerEvent& event) override;
    void PointerScroll(PointerEvent& event) override;
    void LateUpdate() override;
    void OnDisabled() override;
    void Fields(FieldList& f) override;

private:
    struct Range { Vector2 Least, Most; };                      // of the content's place
    Range Ends_() const;
    Vector2 Beyond(Vector2 place) const;                        // how far outside its ends it would stand
    void MoveTo(Vector2 place);
    Vector2 ToUnits(Vector2 pixels) const;

    Vector2 _velocity, _last;                                   // the content's place as this view left it
    Vector2 _dragFrom, _dragged;
    bool _isDragged = false, _isPlaced = false;
};
