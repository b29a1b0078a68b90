#include "Common/Shop/Items/ShopCoinItem.h"
#include "Common/Shop/Items/ShopItemIcons.h"
#include "Common/Shop/Items/ShopTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Image.h"
#include "Engine/Scene/Scene.h"

void ShopCoinItem::SetItemData(int position, const StoreItemData& entry, std::function<void()> onClick)
{
    if (const auto* pack = dynamic_cast<const ShopItemDef*>(entry.ShopItemDef.get()))
        _txtAmount->SetText(ShopTexts::Coins(pack->Amount, *_language));
    _imgPic->Shown = _itemIcons->GetItemIcon(entry.ShopItemDef->Icon);
    ShopItem::SetItemData(position, entry, std::move(onClick));
}

void ShopCoinItem::Fields(FieldList& f)
{
    ShopItem::Fields(f);
    f("txtAmount", _txtAmount)("imgPic", _imgPic);
}
