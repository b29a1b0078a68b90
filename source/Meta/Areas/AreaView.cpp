#include "Meta/Areas/AreaView.h"

#include "Engine/Motion/Timeline.h"
#include "Engine/Scene/Scene.h"

Task<> AreaView::ActivatePlate(int index, bool immediate)
{
    if (size_t(index) >= _plates.size()) co_return;
    Timeline& arrival = *_plates[size_t(index)];
    arrival.Owner().SetActive(true);
    if (immediate) arrival.Complete();
    else co_await arrival.Play().Done(Life());
}

Task<> AreaView::PlayAll()
{
    DeactivateAll();
    _playsAll = true;
    for (int i = 0; i < int(_plates.size()) && _playsAll; ++i) co_await ActivatePlate(i, false);
}

void AreaView::ActivateAllPlate()
{
    _playsAll = false;
    for (int i = 0; i < int(_plates.size()); ++i) ActivatePlate(i, true).Forget();
}

void AreaView::DeactivateAll()
{
    for (const Ref<Timeline>& plate : _plates)
        if (plate) plate->Owner().SetActive(false);
}

void AreaView::Fields(FieldList& f) { f("_plates", _plates, Replace); }
