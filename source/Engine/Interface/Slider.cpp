#include "Engine/Interface/Slider.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Group.h"

void Slider::Set(float value, bool tell)
{
    value = std::clamp(value, std::min(Least, Most), std::max(Least, Most));
    if (Whole) value = std::round(value);
    if (value == _value) return;
    _value = value;
    Show();
    if (tell) Changed.Publish(value);
}

void Slider::PointerDown(PointerEvent& event) { Take(event); }
void Slider::PointerDrag(PointerEvent& event) { Take(event); }

void Slider::Take(const PointerEvent& event)
{
    if (!Interactable || !Group::Allows(Owner())) return;
    const Bounds bar = Owner().Get<Rectangle>().Inside();
    if (bar.IsEmpty()) return;
    const float share = (ToInside(Owner(), event.Position).X - bar.Min.X) / bar.Size().X;
    const bool growsLeft = Reversed != Owner().Get<Rectangle>().IsMirroredInside();
    Set(Least + (Most - Least) * std::clamp(growsLeft ? 1 - share : share, 0.0f, 1.0f));
}

void Slider::Created() { Show(); }

void Slider::Show()
{
    const float share = Most != Least ? (_value - Least) / (Most - Least) : 0;
    const float at = Reversed ? 1 - share : share;
    if (_fill)
    {
        const Vector2 size = Owner().Get<Rectangle>().Size();  // a short bar is a dot, never less
        const float shown = share > 0 && size.X > 0 ? std::max(share, std::min(1.0f, size.Y / size.X)) : share;
        _fill->SetAnchors(
            {Reversed ? 1 - shown : 0, _fill->AnchorMin().Y}, {Reversed ? 1 : shown, _fill->AnchorMax().Y});
        _fill->Owner().SetActive(share > 0);
    }
    if (_handle) _handle->SetAnchors({at, _handle->AnchorMin().Y}, {at, _handle->AnchorMax().Y});
}

void Slider::Fields(FieldList& f)
{
    f.FIELDS(Least, Most, Whole, Interactable, Reversed, _fill, _handle);
    f("Value", _value);
}
