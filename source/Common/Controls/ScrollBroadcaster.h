#pragma once
#include "Engine/Interface/ScrollView.h"

// Lets what lies in a scroll view pass drags on to it.
class ScrollBroadcaster : public Component, public IPointerDragBegin, public IPointerDrag, public IPointerDragEnd
{
public:
    Ref<ScrollView> TargetScrollRect;

    void PointerDragBegin(PointerEvent& event) override { Pass(&IPointerDragBegin::PointerDragBegin, event); }
    void PointerDrag(PointerEvent& event) override { Pass(&IPointerDrag::PointerDrag, event); }
    void PointerDragEnd(PointerEvent& event) override { Pass(&IPointerDragEnd::PointerDragEnd, event); }
    void Fields(FieldList& f) override { f.FIELDS(TargetScrollRect); }

private:
    template <class Handler> void Pass(void (Handler::*hook)(PointerEvent&), PointerEvent& event)
    {
        if (TargetScrollRect)
            for (Handler* handler : TargetScrollRect->Owner().All<Handler>()) (handler->*hook)(event);
    }
};
