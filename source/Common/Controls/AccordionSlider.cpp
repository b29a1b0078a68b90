#include "Common/Controls/AccordionSlider.h"
#include "Engine/Motion/Tween.h"

void AccordionSlider::OnEnabled()
{
    _shown.Renew();
    if (_accordion)
        _accordion->OnSelectedItemChanged.Subscribe(
            _shown.Token(), [this](const ElementSelected& selected) { Select(selected.Index); });
}

void AccordionSlider::SetElementSize(float minSize, float maxSize)
{
    _minSize = minSize;
    _sliderTrans->SetSizeDelta({maxSize, _sliderTrans->SizeDelta().Y});
}

Motion AccordionSlider::Select(int index)
{
    _slide.Kill();  // it would lead on to the element before
    _slide = Slide(_sliderTrans->Owner(), {_minSize * float(index), 0}, _tweenTime, {.Only = Axes::X});
    return _slide;
}
