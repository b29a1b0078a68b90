#pragma once
#include "App/Gallery/Parts/Lists/ItemBoard.h"
#include "App/Gallery/Parts/Lists/LayoutController.h"
#include "App/Gallery/Parts/Lists/ScrollSnap.h"
#include "Common/Controls/AccordionSlider.h"

// A row of tabs as wide as itself, one of them wider, above pages that a finger can move. It makes both.
class AccordionController : public Component
{
public:
    void AddItem();  // a page and its tab
    void DeleteAllItems();
    void RefreshItems();

    void Started() override { RefreshItems(); }
    void Fields(FieldList& f) override;

private:
    int Count() const { return int(_centerPanelController->Content()->Owner().Children().size()); }

    std::vector<Ref<LayoutController>> _layoutControllers;  // the strips of tabs
    float _expandedExtraSize = 100;
    Ref<AccordionList> _accordion;
    Ref<AccordionSlider> _accordionSlider;
    Ref<ItemBoard> _centerPanelController;  // the pages
    Ref<HorizontalScrollSnap> _centerPanelHss;
    Ref<Rectangle> _rectTransform;  // none: its own
};
