#pragma once
#include "Common/Controls/Accordion.h"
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
