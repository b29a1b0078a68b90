#include "Engine/Interface/Button.h"
#include "Engine/Interface/Group.h"

int Button::AddListener(std::function<void()> action, CancelToken until)
{
    std::erase_if(_listeners, [](const Listener& listener) { return listener.Until.IsCancelled(); });
    _listeners.push_back({++_lastId, std::move(until), std::move(action)});
    return _lastId;
}

void Button::RemoveListener(int id)
{
    std::erase_if(_listeners, [id](const Listener& listener) { return listener.Id == id; });
}

void Button::RemoveAllListeners() { _listeners.clear(); }

Task<> Button::NextClick(CancelToken until) { co_await _clicked.Next(until); }

void Button::Click()
{
    auto isHere = [this](int id) { return std::ranges::find(_listeners, id, &Listener::Id) != _listeners.end(); };
    for (Listener& listener : std::vector(_listeners))  // a listener may add, remove or end anything
    {
        if (listener.Until.IsCancelled() || !isHere(listener.Id)) continue;
        try
        {
            listener.Action();
        }
        catch (...)
        {
            Log::Exception(std::current_exception(), "clicking " + Owner().Name);
        }
        if (!Exists()) return;
    }
    _clicked.Publish();
}

void Button::Submit()
{
    if (IsUsable()) Click();
}

bool Button::IsUsable() const { return Interactable && IsActive() && Group::Allows(Owner()); }

bool Button::HasListeners()
{
    auto listens = [](const Listener& listener) { return !listener.Until.IsCancelled(); };
    return std::ranges::any_of(_listeners, listens) || _clicked.Count() > 0;
}

void Button::PointerDown(PointerEvent&)
{
    if (!IsUsable()) return;
    Sink(1, 0.05, OutQuad);
    if (AtOnce) Click();
}

void Button::PointerUp(PointerEvent&)
{
    if (_sunk > 0 || _motion.IsRunning()) Sink(0, 0.18, OutBack);
}

void Button::PointerClick(PointerEvent&)
{
    if (!AtOnce) Submit();
}

void Button::OnDisabled()
{
    const bool isMoved = _sunk != 0 || _motion.IsRunning();
    std::exchange(_motion, {}).Kill();
    if (isMoved) Show(0);
}

void Button::Sink(float depth, double seconds, Ease curve)
{
    if (_sunk == 0 && !_motion.IsRunning()) _rest = _face ? _face->LocalPosition() : Owner().LocalScale();
    _motion.Kill();
    _motion =
        Animate(*this, _sunk, depth, seconds, [this](float sunk) { Show(sunk); }, {.Curve = curve, .Unscaled = true});
}

void Button::Show(float sunk)
{
    _sunk = sunk;
    if (_face) _face->SetLocalPosition(_rest - Vector3(0, _depth * sunk));
    else Owner().SetLocalScale(_rest * (1 - 0.06f * sunk));
}

void Button::Fields(FieldList& f) { f.FIELDS(Interactable, AtOnce, _face, _depth); }
