#pragma once
#include "Common/Controls/ScrollSnap.h"
#include "Common/Layout/BaseBoard.h"
#include "Engine/Interface/Accordion.h"
#include "Engine/Services/Topic.h"

struct ElementSelected
{
    int Index;
};

// Several accordions that act as one.
class AccordionList : public Component
{
public:
    Topic<ElementSelected> OnSelectedItemChanged;  // by the player

    bool ExpandVertical() const { return _accordions.empty() || _accordions.front()->ExpandVertical; }
    void ActivateElement(int index);
    void SetElementSize(float collapsed, float expanded);

    void Started() override;
    void Fields(FieldList& f) override { f("Accordions", _accordions); }

private:
    std::vector<Ref<Accordion>> _accordions;
};

// A bar that slides under the element that was selected.
class AccordionSlider : public Component
{
public:
    void SetElementSize(float minSize, float maxSize);
    void Select(int index);

    void OnEnabled() override;
    void OnDisabled() override { _shown.Cancel(); }
    void Fields(FieldList& f) override
    {
        f("_accordion", _accordion)("_sliderTrans", _sliderTrans)("_tweenTime", _tweenTime);
    }

private:
    Ref<AccordionList> _accordion;
    Ref<Rectangle> _sliderTrans;
    float _tweenTime = 0.1f;  // seconds
    float _minSize = 0;       // from one element to the next
    CancelSource _shown;
};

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
    Ref<BaseBoard> _centerPanelController;  // the pages
    Ref<HorizontalScrollSnap> _centerPanelHss;
    Ref<Rectangle> _rectTransform;  // none: its own
};
