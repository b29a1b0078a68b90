#include "Common/Controls/AccordionController.h"
#include "Common/Layout/LayoutHelpers.h"

void AccordionList::Started()
{
    for (auto& accordion : _accordions)
        accordion->Selected = [this](int index) {
            if (Exists()) OnSelectedItemChanged.Publish({index});
        };
}

void AccordionList::ActivateElement(int index)
{
    for (auto& accordion : _accordions) accordion->Expand(index);
}

void AccordionList::SetElementSize(float collapsed, float expanded)
{
    for (auto& accordion : _accordions) accordion->SetElementSize(collapsed, expanded);
}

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
    f("_layoutControllers", _layoutControllers)("ExpandedExtraSize", _expandedExtraSize)("_accordion", _accordion);
    f("_accordionSlider", _accordionSlider);
    f("_centerPanelController", _centerPanelController)("_centerPanelHss", _centerPanelHss);
    f("_rectTransform", _rectTransform);
}
