#pragma once
#include "App/Gallery/Parts/Pieces/LineManager.h"
#include "Engine/Interface/PointerEvents.h"

// Leads a line after the finger, or after a mouse with any of its buttons pressed. On a canvas, places of the world are
// pixels.
class FingerTrace : public Component, public IPointerDown, public IPointerDrag, public IPointerAnyButton
{
public:
    void PointerDown(PointerEvent& event) override
    {
        _line->Desible();
        _line->setActive(event.Position);
    }
    void PointerDrag(PointerEvent& event) override { _line->SetPos(event.Position); }
    void Fields(FieldList& f) override { f.FIELDS(_line); }

private:
    Ref<LineManager> _line;
};
