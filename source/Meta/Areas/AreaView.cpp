#include "Meta/Areas/AreaView.h"

#include "Engine/Motion/Timeline.h"
#include "Engine/Scene/Scene.h"

Task<> AreaView::ActivatePlate(int index, bool immediate)
{
    if (size_t(index) >= _plates.size()) co_return;
    Timeline& arrival = *_plates[size_t(index)];
    arrival.Owner().SetActive(true);
    if (!immediate) co_await arrival.Play().Done(Life());
}

Task<> AreaView::PlayAll()
{
    DeactivateAll();
    for (int i = 0; i < int(_plates.size()); ++i) co_await ActivatePlate(i, false);
}

void AreaView::SetAllActive(bool isActive)
{
    for (const Ref<Timeline>& plate : _plates)
        if (plate) plate->Owner().SetActive(isActive);
}

void AreaView::Fields(FieldList& f) { f("_plates", _plates, Replace); }
