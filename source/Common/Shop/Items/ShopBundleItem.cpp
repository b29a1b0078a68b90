#include "Common/Shop/Items/ShopBundleItem.h"
#include "Common/Shop/Items/BundleParts.h"
#include "Common/Shop/Items/ShopTexts.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Template.h"

void ShopBundleItem::SetItemData(int position, const StoreItemData& entry, std::function<void()> onClick)
{
    _txtItemName->SetText(ShopTexts::Title(*entry.ShopItemDef, *_texts));
    ShopItem::SetItemData(position, entry, std::move(onClick));

    const auto* bundle = dynamic_cast<const ShopBundleItemDef*>(entry.ShopItemDef.get());
    if (!bundle || bundle->BundleParts.empty()) return;
    if (_badgePanel) ShowBadge(*bundle);
    ShowParts(*bundle);
}

void ShopBundleItem::ShowBadge(const ShopItemDefBase& item)
{
    const bool hasBadge = item.Background == "Badge" && _texts->Has(item.Name);
    _badgePanel->SetActive(hasBadge);
    if (hasBadge) _txtBadge->SetText(_texts->GetText(item.Name));
}

// Parts for which the card has no template are granted all the same.
void ShopBundleItem::ShowParts(const ShopBundleItemDef& bundle)
{
    for (size_t i = 0; i < std::min(bundle.BundleParts.size(), _partPrefabs.size()); ++i)
        if (auto* part = _partPrefabs[i]->Copy(Owner().In(), *_partsLayout).Find<BundlePart>())
            part->SetPartData(bundle.BundleParts[i], bundle.Icon);
}

void ShopBundleItem::Fields(FieldList& f)
{
    ShopItem::Fields(f);
    f.FIELDS(_txtItemName, _badgePanel, _txtBadge, _partsLayout, _partPrefabs);
}
