#include "Common/Shop/Items/ShopShelf.h"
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

void ShopShelf::DeleteAllItems()
{
    for (SceneObject* card : Owner().Children())
    {
        card->SetActive(false);  // it leaves the layout now, and the scene at the end of the frame
        card->Destroy();
    }
}

void ShopShelf::Fields(FieldList& f) { f("_shopItemDic", _shopItemDic); }
