#include "Engine/Interface/Toggle.h"
#include "Engine/Interface/Group.h"

void Toggle::Set(bool on, bool tell)
{
    if (_isOn == on) return;
    _isOn = on;
    Show();
    if (tell) Changed.Publish(on);
}

void Toggle::PointerClick(PointerEvent&)
{
    if (Interactable && Group::Allows(Owner())) Set(!_isOn);
}

void Toggle::Created() { Show(); }

void Toggle::Show()
{
    if (_on) _on->SetActive(_isOn);
    if (_off) _off->SetActive(!_isOn);
}

void Toggle::Fields(FieldList& f)
{
    f.FIELDS(Interactable, _on, _off);
    f("IsOn", _isOn);
}
