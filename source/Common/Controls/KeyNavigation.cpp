#include "Common/Controls/KeyNavigation.h"
#include "Common/Controls/BackButton.h"
#include "Common/Layout/ToScreen.h"
#include "Engine/Data/Assets.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Group.h"
#include "Engine/Interface/InputField.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Toggle.h"
#include "Engine/Scene/Template.h"

namespace
{
Bounds PixelsOfControl(const SceneObject& control) { return ToScreen(control, control.Get<Rectangle>().Inside()); }

template <class Control> bool HasUsable(const SceneObject& object)
{
    const auto* control = object.Find<Control>();
    return control && control->IsActive() && control->Interactable;
}

bool IsUsableControl(const SceneObject& object)
{
    return (HasUsable<Button>(object) || HasUsable<Toggle>(object) || HasUsable<InputField>(object)) &&
           Group::Allows(object);
}
}  // namespace

KeyNavigation::KeyNavigation(Scope& project) : _project(project), _pointer(project.Get<Pointer>()) {}

void KeyNavigation::Hold(Vector2 direction)
{
    if (std::exchange(_direction, direction) == direction || direction == Vector2{}) return;
    _nextMove = _project.Loop().RealTime() + RepeatDelay;
    Move();
}

// A press like a finger's, so that the control sinks and sounds as always.
void KeyNavigation::Submit()
{
    if (!_selected || !IsReachable(*_selected)) return;
    _isOwnPress = true;
    _pointer.Press(PixelsOfControl(*_selected).Centre());
    _pointer.Release();
}

void KeyNavigation::Tick()
{
    if (!(_direction == Vector2{}) && _project.Loop().RealTime() >= _nextMove - FrameLoop::Slack)
    {
        _nextMove = _project.Loop().RealTime() + RepeatInterval;
        Move();
    }
    const bool isTouched = _pointer.WentDown() && !std::exchange(_isOwnPress, false);
    if (_selected && (isTouched || !IsReachable(*_selected))) _selected = {};
    ShowRing();
}

// To the control that lies nearest and most nearly in that direction. The first move starts at the screen's middle.
void KeyNavigation::Move()
{
    const Vector2 from = _selected ? PixelsOfControl(*_selected).Centre() : _project.Get<Screen>().Size() / 2;
    Rectangle* best = nullptr;
    float bestScore = 0;
    for (Rectangle* place : _project.Get<SceneTree>().Root().AllInChildren<Rectangle>())
    {
        if (&place->Owner() == _selected.Get() || !IsReachable(place->Owner())) continue;
        const Vector2 way = PixelsOfControl(place->Owner()).Centre() - from;
        const float onwards = way.X * _direction.X + way.Y * _direction.Y;
        const float score = (_selected ? onwards : 1) / (way.SquaredLength() + 1);
        if (score > bestScore) best = place, bestScore = score;
    }
    if (best) Select(*best);
}

void KeyNavigation::Tab(bool backwards)
{
    auto& keyboard = _project.Get<Keyboard>();
    const SceneObject* from = keyboard.Focused() ? &keyboard.Focused()->Owner() : _selected.Get();
    std::vector<Rectangle*> controls = _project.Get<SceneTree>().Root().AllInChildren<Rectangle>();
    std::erase_if(controls, [this](Rectangle* place) { return !IsReachable(place->Owner()); });
    if (controls.empty()) return;
    std::ranges::stable_sort(controls, std::greater(),
        [](Rectangle* place) { return std::round(PixelsOfControl(place->Owner()).Centre().Y); });
    if (backwards) std::ranges::reverse(controls);

    // A dialog's close button has a key of its own, and what lies above it leads elsewhere: they come last.
    const bool startsBelowHead = !from && !backwards;
    auto next = std::ranges::find_if(controls, [&](Rectangle* place) {
        return startsBelowHead ? bool(place->Owner().Find<BackButton>()) : &place->Owner() == from;
    });
    if (next == controls.end() || ++next == controls.end()) next = controls.begin();
    Select(**next);
    auto* field = _selected->Find<InputField>();
    keyboard.Focus(field && !field->ReadOnly ? field : nullptr);
}

void KeyNavigation::Select(Rectangle& control)
{
    _selected = control.Owner();
    if (auto* list = _selected->FindInParents<ScrollView>(); list && list->Vertical) list->Show(control);
}

bool KeyNavigation::IsReachable(const SceneObject& control) const
{
    if (!IsUsableControl(control)) return false;
    const Vector2 place = PixelsOfControl(control).Centre();
    return Bounds{{}, _project.Get<Screen>().Size()}.Contains(place) && ControlAt(place) == &control;
}

const SceneObject* KeyNavigation::ControlAt(Vector2 pixel) const
{
    const auto hits = _pointer.HitAll(pixel);
    const SceneObject* hit = hits.empty() ? nullptr : hits.front();
    while (hit && !IsUsableControl(*hit)) hit = hit->Parent();
    return hit;
}

void KeyNavigation::ShowRing()
{
    constexpr float Margin = 14;  // units
    if (_ring) _ring->Owner().SetActive(bool(_selected));
    if (!_selected) return;
    if (!_ring)
    {
        const auto ring = _project.Get<Assets>().Load<Template>("kit/focus");
        _ring = ring->Copy(_project, _project.Get<SceneTree>().Root()).Child("Ring")->Get<Rectangle>();
    }
    const Bounds pixels = PixelsOfControl(*_selected);
    const SceneObject& canvas = *_ring->Owner().Parent();
    const Bounds place{ToInside(canvas, pixels.Min), ToInside(canvas, pixels.Max)};
    _ring->SetAnchoredPosition(place.Centre());
    _ring->SetSize(place.Size() + Vector2{Margin, Margin} * 2);
}
