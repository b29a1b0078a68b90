#pragma once
#include "Engine/Interface/Rectangle.h"

// Lets the cards of a list slide in one after another: when the list is shown, and when an empty one is filled.
class SlideIn : public Component
{
public:
    void Created() override;
    void OnEnabled() override { _isEmpty = true; }
    void OnDisabled() override { End(); }

private:
    struct Card
    {
        Ref<Rectangle> Of;
        float Begins;       // seconds after the first
        float Rest, Shown;  // from its anchors, sideways
    };
    void Advance();
    void TakeCards();
    void Show(Card& card, float share);
    void End();

    std::vector<Card> _cards;  // from the top, while they slide
    float _time = 0;
    bool _isEmpty = true;
};
