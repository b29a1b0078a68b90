#pragma once
#include "Common/Controls/AccordionList.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Motion/Motion.h"

// A bar that slides under the element that was selected.
class AccordionSlider : public Component
{
public:
    void SetElementSize(float minSize, float maxSize);
    Motion Select(int index);

    void OnEnabled() override;
    void OnDisabled() override { _shown.Cancel(); }
    void Fields(FieldList& f) override { f.FIELDS(_accordion, _sliderTrans, _tweenTime); }

private:
    Ref<AccordionList> _accordion;
    Ref<Rectangle> _sliderTrans;
    float _tweenTime = 0.1f;  // seconds
    float _minSize = 0;       // from one element to the next
    Motion _slide;
    CancelSource _shown;
};
