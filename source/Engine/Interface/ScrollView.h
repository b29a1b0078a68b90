#pragma once
#include "Engine/Data/Names.h"
#include "Engine/Draw/Renderer.h"
#include "Engine/Interface/PointerEvents.h"
#include "Engine/Interface/Rectangle.h"

enum class ScrollEnds : uint8_t { Elastic, Clamped };
const NameTable& NamesOf(ScrollEnds);

enum class ScrollPace : uint8_t { Thrown, Settling, Even };  // as the player moved it; quickly at first; all the way

// A window onto a larger content, shown and touched only inside its own rectangle. Code may move the content at any
// time: what it sets counts, and a throw that is under way ends.
class ScrollView : public DrawGroup,
                   public IPointerDragReady,
                   public IPointerDragBegin,
                   public IPointerDrag,
                   public IPointerDragEnd,
                   public IPointerDragAlong,
                   public IPointerScroll
{
public:
    Ref<Rectangle> Content;
    bool Horizontal = false, Vertical = true;
    ScrollEnds Ends = ScrollEnds::Elastic;
    bool Inertia = true;
    bool TakesWheel = true, TakesFinger = true;

    Vector2 NormalisedPosition() const;  // 0 to 1: left to right, bottom to top
    void SetNormalisedPosition(Vector2 place);
    Vector2 Velocity() const { return _velocity; }  // units a second
    void Stop();
    void Show(const Rectangle& item);  // moves it into the middle, as far as the ends allow
    Bounds View() const;               // what the content is seen through, in units around its place

    // For lists that rest at chosen places only.
    Vector2 PlaceToShow(Vector2 inside) const;  // of the content, with that point of it in the middle, as in Show
    Vector2 RestingPlace() const;               // where a throw or the wheel will leave the content
    void GlideTo(Vector2 place);                // it ends there instead, beginning at the speed that it has
    bool IsGliding() const { return _glide.Seconds > 0; }
    // For code. A finger or the wheel that comes in between has the last word.
    void GlideTo(Vector2 place, double seconds, ScrollPace pace = ScrollPace::Settling);  // 0 seconds: at once

    void Enter(DrawState& state, const Placement& place) const override;
    void PointerDragReady(PointerEvent& event) override;
    void PointerDragBegin(PointerEvent& event) override;
    void PointerDrag(PointerEvent& event) override;
    void PointerDragEnd(PointerEvent& event) override;
    bool MovesAlong(Vector2 way) const override { return std::abs(way.X) > std::abs(way.Y) ? Horizontal : Vertical; }
    void PointerScroll(PointerEvent& event) override;
    void LateUpdate() override;
    void OnDisabled() override;
    void Fields(FieldList& f) override;

private:
    struct Range  // of the content's place
    {
        Vector2 Least, Most;
        bool operator==(const Range&) const = default;
    };
    Range Limits() const;
    Vector2 Beyond(Vector2 place) const;  // the overscroll of the content at that place
    Vector2 Place() const { return Content->Owner().LocalPosition(); }
    void MoveTo(Vector2 place);
    Vector2 Along(Vector2 distance) const { return {Horizontal ? distance.X : 0, Vertical ? distance.Y : 0}; }
    void Drift(float seconds);
    void FollowWheel(float seconds);
    void Glide(float seconds);
    Vector2 OnGlide(float share) const;

    Vector2 _velocity, _last, _allowed;  // where this view left the content; how far code put it out
    Range _limits;                       // when code did so
    Vector2 _finger, _grabbed;           // where finger and content were when the drag began
    Vector2 _turned;                     // the way that the wheel has asked for and the content has yet to go
    struct
    {
        Vector2 From, To, Velocity;  // at its beginning
        float Seconds = 0, Passed = 0;
        ScrollPace Pace = ScrollPace::Thrown;
    } _glide;
    bool _isDragged = false, _hasMoved = false, _hasStarted = false;
};
