#pragma once
#include "Engine/Interface/Layout.h"

// Lets the cards of a list slide in one after another: when the list is shown, and when an empty one is filled.
class SlideIn : public Component
{
public:
    void Init(Layout& layout) { _layout = &layout; }
    void OnEnabled() override { _isEmpty = true; }
    void LateUpdate() override;
    void OnDisabled() override;

private:
    struct Card
    {
        Ref<Rectangle> Of;
        float Rest, Shown;  // from its anchors, sideways
    };
    void Begin();
    void Show(float time);

    Layout* _layout = nullptr;
    std::vector<Card> _cards;  // from the top, while they slide
    float _time = 0;
    bool _isEmpty = true;
};
