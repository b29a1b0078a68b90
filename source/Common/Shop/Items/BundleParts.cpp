#include "Common/Shop/Items/BundleParts.h"
#include "Common/Shop/Items/BundlePartItem.h"
#include "Common/Shop/Items/ShopItemIcons.h"
#include "Common/Shop/Items/ShopTexts.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Data/Assets.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Template.h"
#include "Framework/Bank/BankIds.h"

// ---- coins ----

void CoinBundlePart::SetPartData(const BankItemList& part, const std::string& iconId)
{
    if (part.Items.size() != 1) return;
    _coinIcon->Shown = _itemIcons->GetItemIcon(iconId);
    _txtCoin->SetText(ShopTexts::Coins(part.Items.front().Value, *_language));
}

void CoinBundlePart::Fields(FieldList& f) { f.FIELDS(_coinIcon, _txtCoin); }

// ---- power-ups and boosters ----

// The cells share the grid whatever its size; the last of an odd number stands in the middle.
static void PlaceInPartGrid(Rectangle& cell, size_t index, size_t count)
{
    const float rows = float((count + 1) / 2);
    const float height = 1 / std::max(rows, 2.0f);
    const bool isAlone = index + 1 == count && count % 2 == 1;
    const float left = isAlone ? 0.25f : float(index % 2) * 0.5f;
    const float top = 0.5f + (rows / 2 - float(index / 2)) * height;
    cell.SetAnchors({left, top - height}, {left + 0.5f, top});
    cell.SetAnchoredPosition({0, 0});
    cell.SetSizeDelta({0, 0});
}

void PowerUpBundlePart::SetPartData(const BankItemList& part, const std::string&)
{
    for (size_t index = 0; const BankItem& item : part.Items)
    {
        SceneObject& view = _partItem->Copy(Owner().In(), *_partGrid);
        const int count = BankId::IsUnlimited(item.Id) ? BundlePartItem::Unlimited : item.Value;
        view.Get<BundlePartItem>().SetItemData(item.Id, count);
        PlaceInPartGrid(view.Get<Rectangle>(), index++, part.Items.size());
    }
}

void PowerUpBundlePart::Fields(FieldList& f) { f.FIELDS(_partGrid, _partItem); }

void BoosterBundlePart::SetPartData(const BankItemList& part, const std::string& iconId)
{
    PowerUpBundlePart::SetPartData(part, iconId);

    std::optional<int> minutes;
    for (const BankItem& item : part.Items)
        if (BankId::IsUnlimited(item.Id)) minutes = std::max(minutes.value_or(0), item.Value);
    if (_infinitePanel) _infinitePanel->SetActive(minutes.has_value());
    _txtTime->SetText(ShopTexts::GetTimeString(minutes.value_or(0), *_texts));
}

void BoosterBundlePart::Fields(FieldList& f)
{
    PowerUpBundlePart::Fields(f);
    f.FIELDS(_infinitePanel, _txtTime);
}

// ---- hearts ----

void HeartBundlePart::SetPartData(const BankItemList& part, const std::string&)
{
    if (part.Items.size() == 1) _txtTime->SetText(ShopTexts::GetTimeString(part.Items.front().Value, *_texts));
}

void HeartBundlePart::Fields(FieldList& f) { f.FIELDS(_txtTime); }
