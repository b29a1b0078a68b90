#pragma once
#include "Engine/Interface/PointerEvents.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Services/Topic.h"

// A value between two ends, dragged by its handle or set by touching its bar. Also a progress bar, without a handle.
class Slider : public Component, public IPointerDown, public IPointerDrag
{
public:
    float Least = 0, Most = 1;
    bool Whole = false;  // whole numbers only
    bool Interactable = true;
    bool Reversed = false;  // grows towards the left
    Topic<float> Changed;

    float Value() const { return _value; }
    void Set(float value, bool tell = true);  // tells only when it changes

    void PointerDown(PointerEvent& event) override;
    void PointerDrag(PointerEvent& event) override;
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void Take(const PointerEvent& event);
    void Show();
    float _value = 0;
    Ref<Rectangle> _fill, _handle;  // stretched and moved by their anchors
};
