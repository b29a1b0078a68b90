#pragma once
#include "Common/Shop/Items/ShopItem.h"

class Image;
class Language;
struct ShopItemIcons;

// The card of a coin pack.
class ShopCoinItem : public ShopItem
{
public:
    void SetItemData(int position, const StoreItemData& entry, std::function<void()> onClick) override;

    void Fields(FieldList& f) override;

private:
    Ref<Scrivo> _txtAmount;
    Ref<Image> _imgPic;
    Service<const ShopItemIcons> _itemIcons;
    Service<const Language> _language;
};
