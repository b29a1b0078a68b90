#include "Common/Controls/AccordionList.h"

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
