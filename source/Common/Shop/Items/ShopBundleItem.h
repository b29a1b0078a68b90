#pragma once
#include "Common/Shop/Items/ShopItem.h"

class DynamicTexts;
class Template;

// The card of a bundle: its name, perhaps a badge, and a view of each part.
class ShopBundleItem : public ShopItem
{
public:
    void SetItemData(int position, const StoreItemData& entry, std::function<void()> onClick) override;

    void Fields(FieldList& f) override;

private:
    void ShowBadge(const ShopItemDefBase& item);
    void ShowParts(const ShopBundleItemDef& bundle);

    Ref<Scrivo> _txtItemName, _txtBadge;
    Ref<SceneObject> _badgePanel;  // optional
    Ref<SceneObject> _partsLayout;
    std::vector<AssetRef<Template>> _partPrefabs;  // in the order of a bundle's parts
    Service<const DynamicTexts> _texts;
};
