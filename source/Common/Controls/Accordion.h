#pragma once
#include "Engine/Interface/PointerEvents.h"
#include "Engine/Interface/Rectangle.h"

// A row of elements of which one is expanded. Touching another one expands that.
class Accordion : public Component, public IPointerClick
{
public:
    bool ExpandVertical = false;
    std::function<void(int element)> Selected;  // by the player

    void Expand(int element);
    void SetElementSize(float collapsed, float expanded);

    void PointerClick(PointerEvent& event) override;
    void LateUpdate() override;
    void Fields(FieldList& f) override;

private:
    int _expanded = 0;
    float _collapsedSize = 100, _expandedSize = 200, _time = 0.15f;
    std::vector<float> _sizes;  // on their way
};
