#include "Common/Shop/Items/BundlePartItem.h"
#include "Common/Menu/Widgets/PrizeIcons.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Image.h"
#include "Engine/Scene/Scene.h"

void BundlePartItem::SetItemData(const std::string& id, int count)
{
    _infiniteObj->SetActive(count == Unlimited);
    _txtCount->SetText(count == Unlimited ? "" : std::to_string(count));
    _imgIcon->Shown = _icons->Of(id);
}

void BundlePartItem::Fields(FieldList& f) { f.FIELDS(_imgIcon, _txtCount, _infiniteObj); }
