#include "Common/Controls/RowSnap.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Interface/Pointer.h"

void RowSnap::Created()
{
    _view = Owner().Get<ScrollView>();
    _view->Ends = ScrollEnds::Clamped;
}

void RowSnap::Update()
{
    constexpr double WheelPause = 0.08;  // seconds: a touchpad sends many small steps, which count together
    const Vector2 size = View().View().Size();
    if (!(std::exchange(_viewSize, size) == size)) FitToView();
    if (_asked) FollowCode();
    if (_isMoving && !_pointer->IsDown() && !View().IsGliding() && Now() - _wheelTime >= WheelPause) ComeToRest();
}

void RowSnap::OnDisabled()
{
    _viewSize = {};
    _isMoving = false;
}

void RowSnap::PointerScroll(PointerEvent&)
{
    _isMoving = true;
    _wheelTime = Now();
}

// ---- by code ----

void RowSnap::Ask(Target target)
{
    _asked = target;
    FollowCode();
}

void RowSnap::FollowCode()
{
    if (!HasPlaces()) return;
    const Target target = *std::exchange(_asked, {});
    _places = FindPlaces();
    if (target.Row < 0 || target.Row >= int(_places.size())) return;
    _row = target.Row;
    View().GlideTo(_places[size_t(_row)], target.Seconds, target.Pace);
    _from = _rest = View().RestingPlace();
    _isMoving = true;  // a finger may stop it on the way
    Chosen();
}

void RowSnap::FitToView()
{
    _places = FindPlaces();
    if (_places.empty()) return;
    _row = std::clamp(_row, 0, int(_places.size()) - 1);
    View().GlideTo(_places[size_t(_row)], 0);
    _from = _rest = View().RestingPlace();
}

// ---- by the player ----

// A list that a finger has stopped in flight goes on when it is let go.
void RowSnap::ComeToRest()
{
    const Vector2 resting = View().RestingPlace();
    _isMoving = (resting - _rest).Length() > 0.1f;
    if (!_isMoving) return;
    _places = FindPlaces();
    MoveOnFrom(resting);
}

void RowSnap::MoveOnFrom(Vector2 resting)
{
    if (_places.empty()) return;
    _row = RowFor(resting);
    MoveOnTo(_places[size_t(_row)]);
    _from = _rest = View().RestingPlace();
    Chosen();
}

int RowSnap::ClosestTo(Vector2 place) const
{
    const auto distance = [place](Vector2 of) { return (of - place).SquaredLength(); };
    return int(std::ranges::min_element(_places, {}, distance) - _places.begin());
}

int RowSnap::RowFor(Vector2 resting) const
{
    const int closest = ClosestTo(resting);
    const Vector2 moved = resting - _from;
    if (closest != ClosestTo(_from) || moved.Length() <= _moveThreshold) return closest;
    // At the ends of a list, several rows leave the content at the same place.
    const auto isFurther = [&, way = std::copysign(1.0f, Along(moved))](
                               int row) { return Along(_places[size_t(row)] - _places[size_t(closest)]) * way > 0.5f; };
    for (const int step : {-1, 1})
        for (int row = closest + step; row >= 0 && row < int(_places.size()); row += step)
            if (isFurther(row)) return row;
    return closest;
}

// ---- the rows ----

std::vector<Vector2> RowSnap::FindPlaces() const
{
    Rebuild(*View().Content);  // new rows have no places yet
    std::vector<Vector2> middles;
    float rowLength = 0;
    for (const SceneObject* row : View().Content->Owner().Children())
        if (const auto* place = row->IsActiveSelf() ? row->Find<Rectangle>() : nullptr)
        {
            middles.push_back(Vector2(row->LocalPosition()) + place->Inside().Centre());
            rowLength = std::max(rowLength, Along(place->Size()));
        }
    if (IsEvenCountWhole(middles, rowLength))
        for (size_t i = 0; i + 1 < middles.size(); ++i) middles[i] = (middles[i] + middles[i + 1]) / 2;
    for (Vector2& middle : middles) middle = View().PlaceToShow(middle);
    return middles;
}

// Whether the view has room for two rows, or four: then its middle lies between two, or half a row would be cut off at
// either end.
bool RowSnap::IsEvenCountWhole(const std::vector<Vector2>& middles, float rowLength) const
{
    constexpr float Edge = 0.15f;  // of a row, which may be missing from those at the ends
    if (middles.size() < 2) return false;
    const float step = std::abs(Along(middles.back() - middles.front())) / float(middles.size() - 1);
    const float room = Along(View().View().Size()) + step - rowLength;  // the last one needs no gap behind it
    const int whole = step > 0 ? int(room / step + Edge) : 0;
    return whole > 0 && whole % 2 == 0;
}
