#pragma once
#include "Common/Shop/Store/IPurchaseHandler.h"
#include "Engine/Base/Ref.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Component.h"

class Button;
class Rectangle;
class Scrivo;

// What all cards of the catalogue share: the price on the buy button, and sliding in one after another.
class ShopItem : public Component
{
public:
    virtual void SetItemData(int position, const StoreItemData& entry, std::function<void()> onClick);
    void EndSlide() { _activeTween.Complete(); }

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void SlideIn(int position);

    Ref<Rectangle> _card;  // slides inside the place that the list keeps for it
    Ref<Button> _btnBuy;
    Ref<Scrivo> _txtPrice;
    float _delayPerItem = 0.1f;  // seconds
    std::function<void()> _onClick;
    Motion _activeTween;
};
