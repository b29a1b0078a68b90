#pragma once
#include "Common/Text/Scrivo.h"
#include "Engine/Motion/Timeline.h"

// One short message, on a copy of the toast's template.
class ToastView : public Component
{
public:
    Ref<Scrivo> Text;
    Ref<Timeline> TextAnimator;  // it appears, stays and disappears
    void Fields(FieldList& f) override { f.FIELDS(Text, TextAnimator); }
};
