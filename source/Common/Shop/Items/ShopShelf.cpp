#include "Common/Shop/Items/ShopShelf.h"
#include "Common/Shop/Items/ShopItem.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Template.h"

void ShopShelf::Add(int position, const StoreItemData& entry, std::function<void()> onClick)
{
    const auto card = _shopItemDic.Or(entry.ShopItemDef->Type, nullptr);
    if (!card) return;
    if (auto* item = card->Copy(Owner().In(), Owner()).Find<ShopItem>())
        item->SetItemData(position, entry, std::move(onClick));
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
