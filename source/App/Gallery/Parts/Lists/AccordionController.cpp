#include "App/Gallery/Parts/Lists/AccordionController.h"
#include "Common/Controls/ScrollBroadcaster.h"

void AccordionController::AddItem()
{
    std::string number = std::to_string(Count());
    if (SceneObject* page = _centerPanelController->AddItem()) page->Name = "Page_Item_" + number;
    for (auto& strip : _layoutControllers)
    {
        SceneObject* tab = strip->AddItem();
        if (!tab) continue;
        tab->Name = "Tab_Item_" + number;
        auto* pages = _centerPanelController->Owner().Find<ScrollView>();  // dragging a tab drags them
        if (auto* broadcaster = tab->Find<ScrollBroadcaster>()) broadcaster->TargetScrollRect = pages;
    }
    RefreshItems();
}

void AccordionController::DeleteAllItems()
{
    for (auto& strip : _layoutControllers) strip->DeleteAllItems();
    _centerPanelController->DeleteAllItems();
}

void AccordionController::RefreshItems()
{
    if (int pages = Count())
    {
        Vector2 size = (_rectTransform ? *_rectTransform : Owner().Get<Rectangle>()).Size();
        float least = ((_accordion->ExpandVertical() ? size.Y : size.X) - _expandedExtraSize) / float(pages);
        _accordion->SetElementSize(least, least + _expandedExtraSize);
        if (_accordionSlider) _accordionSlider->SetElementSize(least, least + _expandedExtraSize);
        _centerPanelHss->Screens = pages;
    }
    _centerPanelController->RefreshItems();
}

void AccordionController::Fields(FieldList& f)
{
    f.FIELDS(_layoutControllers, _accordion, _accordionSlider, _centerPanelController, _centerPanelHss, _rectTransform);
    f("ExpandedExtraSize", _expandedExtraSize);
}
