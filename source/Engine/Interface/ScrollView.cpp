#include "Engine/Interface/ScrollView.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Interface/Canvas.h"

namespace
{
constexpr float Slowing = 2.0f, SpringStrength = 12.0f, Braking = 18.0f;  // a second
constexpr float SlowestThrow = 20;                                        // units a second
constexpr float WheelStep = 200, WheelCatchUp = 20;                       // units a notch, about a row; a second

// The further it is pulled out, the harder it pulls back.
float Stretched(float beyond, float size)
{
    if (size <= 0 || beyond == 0) return 0;
    return (1 - 1 / (std::abs(beyond) * 0.55f / size + 1)) * size * (beyond > 0 ? 1.0f : -1.0f);
}
}  // namespace

Bounds ScrollView::View() const
{
    const Rectangle* around = Content->Parent();
    return (around ? *around : Owner().Get<Rectangle>()).Inside();
}

// A content smaller than the view stands where its pivot says.
ScrollView::Range ScrollView::Limits() const
{
    const Bounds view = View();
    const Vector2 size = Content->Size(), pivot = Content->ShownPivot();
    auto axis = [](float viewMin, float viewMax, float length, float at, float& least, float& most) {
        const float room = viewMax - viewMin;
        if (length <= room) least = most = viewMin + room * at;
        else
        {
            least = viewMax - length * (1 - at);
            most = viewMin + length * at;
        }
    };
    Range range;
    axis(view.Min.X, view.Max.X, size.X, pivot.X, range.Least.X, range.Most.X);
    axis(view.Min.Y, view.Max.Y, size.Y, pivot.Y, range.Least.Y, range.Most.Y);
    return range;
}

Vector2 ScrollView::Beyond(Vector2 place) const
{
    const Range range = Limits();
    return Along({place.X - std::clamp(place.X, range.Least.X, range.Most.X),
        place.Y - std::clamp(place.Y, range.Least.Y, range.Most.Y)});
}

void ScrollView::MoveTo(Vector2 place)
{
    const Vector3 now = Content->Owner().LocalPosition();
    if (now.X != place.X || now.Y != place.Y) Content->Owner().SetLocalPosition({place, now.Z});
    _last = place;
    _allowed = {};
}

Vector2 ScrollView::NormalisedPosition() const
{
    const Range range = Limits();
    const Vector2 place = Place(), length = range.Most - range.Least;
    return {
        length.X > 0 ? (range.Most.X - place.X) / length.X : 0, length.Y > 0 ? (range.Most.Y - place.Y) / length.Y : 0};
}

void ScrollView::SetNormalisedPosition(Vector2 place)
{
    const Range range = Limits();
    const Vector2 at = range.Most - (range.Most - range.Least) * place;
    const Vector2 now = Place();
    Stop();
    MoveTo({range.Most.X > range.Least.X ? at.X : now.X, range.Most.Y > range.Least.Y ? at.Y : now.Y});
}

void ScrollView::Stop()
{
    _velocity = _turned = {};
    _glide.Seconds = 0;
}

void ScrollView::Show(const Rectangle& item)
{
    const Vector2 middle = Content->Owner().World().Undo(item.Owner().World().Apply(Vector3(item.Inside().Centre())));
    Stop();
    MoveTo(PlaceToShow(middle));
}

Vector2 ScrollView::PlaceToShow(Vector2 inside) const
{
    const Vector2 place = Place(), wanted = place + Along(View().Centre() - inside - place);
    return wanted - Beyond(wanted);
}

Vector2 ScrollView::RestingPlace() const
{
    if (IsGliding()) return _glide.To - Beyond(_glide.To);
    const Vector2 place = Place() + (_turned == Vector2{} ? Along(_velocity) / Slowing : _turned);
    return place - Beyond(place);
}

// The longer the way, the longer it takes, but never so long that a fast throw would have to turn round.
void ScrollView::GlideTo(Vector2 place)
{
    constexpr float LeastSeconds = 0.35f, UnitsASecondMore = 2000;
    const Vector2 velocity = Along(_velocity);
    const float way = (place - Place()).Length(), speed = velocity.Length();
    const float seconds = LeastSeconds + way / UnitsASecondMore;
    Stop();
    _glide = {Place(), place, velocity, speed * seconds > 3 * way ? 3 * way / speed : seconds};
}

void ScrollView::GlideTo(Vector2 place, double seconds, ScrollPace pace)
{
    Stop();
    _isDragged = false;  // a finger that moves on takes it up again
    if (seconds > 0) _glide = {Place(), place, {}, float(seconds), 0, pace};
    else MoveTo(place - Beyond(place));
}

void ScrollView::Enter(DrawState& state, const Placement& place) const
{
    state.Clip = state.Clip.Common(place.Around(Owner().Get<Rectangle>().Inside()));
}

void ScrollView::PointerDragReady(PointerEvent&)
{
    if (TakesFinger) Stop();
}

void ScrollView::PointerDragBegin(PointerEvent& event)
{
    if (!Content || !TakesFinger) return;
    Stop();
    _isDragged = true;
    _finger = ToInside(Owner(), event.Position);
    _grabbed = Place();
    _last = _grabbed;
}

void ScrollView::PointerDrag(PointerEvent& event)
{
    if (!Content || !TakesFinger) return;
    if (!_isDragged) PointerDragBegin(event);
    const Vector2 finger = ToInside(Owner(), event.Position);
    if (!(Place() == _last))  // code has moved the content: drag on from the new place
    {
        _finger = finger;
        _grabbed = Place();
    }
    Vector2 place = _grabbed + Along(finger - _finger);
    const Vector2 beyond = Beyond(place), size = Owner().Get<Rectangle>().Size();
    place -= beyond;
    if (Ends == ScrollEnds::Elastic) place += Vector2{Stretched(beyond.X, size.X), Stretched(beyond.Y, size.Y)};
    const double seconds = std::max(0.001, Owner().Loop().RealDelta());
    const Vector2 speed = (place - Place()) / float(seconds);
    _velocity = Lerp(_velocity, speed, std::min(1.0f, float(seconds) * 20));
    _hasMoved = true;
    MoveTo(place);
}

void ScrollView::PointerDragEnd(PointerEvent&)
{
    _isDragged = false;
    if (!Inertia) _velocity = {};
}

void ScrollView::PointerScroll(PointerEvent& event)
{
    if (!Content || !TakesWheel || _isDragged) return;
    // A plain wheel follows the reading.
    const float onwards = Content->IsMirroredInside() ? -event.Moved.Y : event.Moved.Y;
    const Vector2 notches = Vertical ? Vector2{0, -event.Moved.Y} : Vector2{onwards - event.Moved.X, 0};
    const bool isThrown = IsGliding() && _glide.Pace == ScrollPace::Thrown;  // by the last notch, perhaps: they add up
    const Vector2 wanted = (isThrown ? _glide.To : Place() + _turned) + Along(notches) * WheelStep;
    Stop();
    _turned = wanted - Beyond(wanted) - Place();
    _velocity = _turned * WheelCatchUp;
}

void ScrollView::FollowWheel(float seconds)
{
    const Vector2 step = _turned.Length() < 1 ? _turned : _turned * (1 - std::exp(-WheelCatchUp * seconds));
    _turned -= step;
    _velocity = _turned * WheelCatchUp;
    MoveTo(Place() + step);
}

Vector2 ScrollView::OnGlide(float share) const
{
    if (_glide.Pace == ScrollPace::Even) return Lerp(_glide.From, _glide.To, share);
    if (_glide.Pace == ScrollPace::Settling) return Lerp(Place(), _glide.To, share);  // of what is left, in each frame
    const float left = 1 - share;
    const Vector2 carried = _glide.Velocity * (_glide.Seconds * share * left * left);
    return Lerp(_glide.From, _glide.To, share * share * (3 - 2 * share)) + carried;
}

void ScrollView::Glide(float seconds)
{
    _glide.Passed += seconds;
    const float share = _glide.Passed / _glide.Seconds;
    if (share >= 1)
    {
        MoveTo(RestingPlace());
        return Stop();
    }
    const Vector2 place = OnGlide(share), before = Place();
    MoveTo(place - Beyond(place));
    _velocity = (Place() - before) / seconds;
}

void ScrollView::LateUpdate()
{
    if (!Content) return;
    const auto seconds = float(std::max(0.001, Owner().Loop().RealDelta()));
    if (!_hasStarted)
    {
        _hasStarted = true;
        MoveTo(Place() - Beyond(Place()));
    }
    else if (_isDragged)
    {
        if (!std::exchange(_hasMoved, false)) _velocity *= std::exp(-Braking * seconds);
    }
    else if (!(Place() == _last))  // code has moved the content: leave it there
    {
        Stop();
        _last = Place();
        _allowed = Beyond(_last);
        _limits = Limits();
    }
    else if (IsGliding()) Glide(seconds);
    else if (!(_turned == Vector2{})) FollowWheel(seconds);
    else Drift(seconds);
}

void ScrollView::Drift(float seconds)
{
    if (!(_limits == Limits())) _allowed = {};  // the content or the view has another size now
    const Vector2 before = Place(), out = Beyond(before) - _allowed;
    if (out == Vector2{} && _velocity == Vector2{}) return;

    const Vector2 allowed = _allowed;
    auto axis = [&](float place, float& velocity, float beyond) {
        velocity *= std::exp(-(beyond != 0 ? Braking : Slowing) * seconds);
        if (std::abs(velocity) < SlowestThrow) velocity = 0;
        place += velocity * seconds;
        if (beyond == 0) return place;
        const bool isBack = std::abs(beyond) < 0.5f && velocity == 0;
        return place - beyond * (isBack ? 1 : 1 - std::exp(-SpringStrength * seconds));
    };
    Vector2 place{axis(before.X, _velocity.X, out.X), axis(before.Y, _velocity.Y, out.Y)};
    if (Ends == ScrollEnds::Clamped)
    {
        const Vector2 beyond = Beyond(place) - allowed;
        place -= beyond;
        if (beyond.X != 0) _velocity.X = 0;
        if (beyond.Y != 0) _velocity.Y = 0;
    }
    MoveTo(place);
    _allowed = allowed;
}

void ScrollView::OnDisabled()
{
    _isDragged = false;
    Stop();
}

void ScrollView::Fields(FieldList& f) { f.FIELDS(Content, Horizontal, Vertical, Ends, Inertia); }

const NameTable& NamesOf(ScrollEnds) { return EnumTable<ScrollEnds>(); }
