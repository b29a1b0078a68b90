#pragma once
#include "Engine/Interface/ScrollView.h"

class Pointer;

// Lets the list of the scroll view on its object rest on whole rows only: `{"type": "RowSnap"}`. A row comes to lie in
// the middle, or just before it where an even number of them fits. It only picks the place, and the view moves there: a
// throw or the wheel carries the list over as many rows as any other.
class RowSnap : public Component, public IPointerDragReady, public IPointerDrag, public IPointerScroll
{
public:
    // Also before the rows have places, or while the list is hidden: it gets there once it is shown.
    virtual void SetTargetImmidiate(int row) { Ask({row}); }
    virtual void SetTarget(int row) { Ask({row, 0.5}); }
    void ScrollTo(int row, double seconds) { Ask({row, seconds, ScrollPace::Even}); }

    ScrollView& View() const { return *_view; }

    void Created() override;
    void Update() override;
    void OnDisabled() override;
    void PointerDragReady(PointerEvent&) override { _from = Place(); }
    void PointerDrag(PointerEvent&) override { _isMoving = true; }
    void PointerScroll(PointerEvent&) override;

protected:
    struct Target
    {
        int Row;
        double Seconds = 0;  // 0: at once
        ScrollPace Pace = ScrollPace::Settling;
    };
    void Ask(Target target);
    void FitToView();                  // puts the row that it rests on into its place
    void MoveOnFrom(Vector2 resting);  // the content would rest there if it were not for the rows

    virtual bool HasPlaces() const { return !(_viewSize == Vector2{}); }
    virtual std::vector<Vector2> FindPlaces() const;  // of the content, for each row
    virtual void MoveOnTo(Vector2 place) { View().GlideTo(place); }
    virtual void Chosen() {}  // a row, by the player or by code; also the same one again

    Vector2 Place() const { return View().Content->Owner().LocalPosition(); }
    double Now() const { return Owner().Loop().RealTime(); }

    int _row = 0;                // that it rests on, or moves to
    float _moveThreshold = 100;  // units; moved further it goes on by a row, however long that is

private:
    void FollowCode();
    void ComeToRest();
    int ClosestTo(Vector2 place) const;
    int RowFor(Vector2 resting) const;
    bool IsEvenCountWhole(const std::vector<Vector2>& middles, float rowLength) const;
    float Along(Vector2 v) const { return View().Horizontal ? v.X : v.Y; }

    Service<const Pointer> _pointer;
    Ref<ScrollView> _view;
    Vector2 _viewSize;             // to which the rows were last fitted; 0 while hidden
    std::vector<Vector2> _places;  // as last found
    Vector2 _rest, _from;          // where the content was last sent; from where the player moves it
    std::optional<Target> _asked;  // by code, and not yet possible
    bool _isMoving = false;        // until it has come to rest
    double _wheelTime = -1e9;
};
