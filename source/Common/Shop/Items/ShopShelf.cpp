#include "Common/Shop/Items/ShopShelf.h"
#include "Common/Controls/FadeAway.h"
#include "Common/Shop/Items/ShopItem.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Template.h"

SceneObject* ShopShelf::Add(int position, const StoreItemData& entry, std::function<void()> onClick)
{
    const auto from = _shopItemDic.Or(entry.ShopItemDef->Type, nullptr);
    if (!from) return nullptr;
    SceneObject& card = from->Copy(Owner().In(), Owner());
    auto* item = card.Find<ShopItem>();
    if (!item) return &card;
    item->SetItemData(position, entry, std::move(onClick));
    if (!_seen.insert(entry.ShopItemDef->Id).second) item->EndSlide();
    return &card;
}

// The old cards leave the layout now, and fade away over the next ones.
void ShopShelf::DeleteAllItems()
{
    const std::vector<SceneObject*> cards = Owner().Children();
    for (SceneObject* card : cards)
    {
        card->SetParent(*Owner().Parent(), true);
        FadeAway(*card);
    }
}

void ShopShelf::Fields(FieldList& f) { f.FIELDS(_shopItemDic); }
