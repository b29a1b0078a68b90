#pragma once
#include "Engine/Interface/Pointer.h"
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"

// Reports when the Button on the same object is pressed and released.
class HoldButton : public Component, public IPointerDown, public IPointerUp
{
public:
    Topic<bool> OnHold;  // whether it is held now

    void PointerDown(PointerEvent&) override
    {
        _pointer->Hold();
        OnHold.Publish(true);
    }
    void PointerUp(PointerEvent&) override { OnHold.Publish(false); }

private:
    Service<Pointer> _pointer;
};
