#include "App/Gallery/Parts/Lists/AccordionSlider.h"
#include "App/Gallery/Parts/Layout/LayoutHelpers.h"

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

void AccordionSlider::Select(int index) { DOMoveX(*_sliderTrans, _minSize * float(index), _tweenTime); }
