#include "Common/Shop/Items/ShopItem.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Scene/Scene.h"

void ShopItem::Created()
{
    _btnBuy->AddListener(
        [this] {
            if (_onClick) _onClick();
        },
        Life());
}

void ShopItem::SetItemData(int position, const StoreItemData& entry, std::function<void()> onClick)
{
    _onClick = std::move(onClick);
    _txtPrice->SetText(entry.Product.PriceText());
    if (!_activeTween.IsRunning()) SlideIn(position);
}

void ShopItem::SlideIn(int position)
{
    constexpr double SlideTime = 0.3;

    const auto& screen = Owner().FindInParents<Canvas>()->Owner().Get<Rectangle>();
    _card->SetAnchoredPosition({(screen.Size().X + _card->Size().X) / 2, 0});  // just beyond its edge
    _activeTween =
        Slide(_card->Owner(), {0, 0}, SlideTime, {.Curve = OutBack, .Delay = _delayPerItem * float(position)});
}

void ShopItem::Fields(FieldList& f) { f.FIELDS(_card, _btnBuy, _txtPrice, _delayPerItem); }
