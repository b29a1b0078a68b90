#include "App/Gallery/Parts/Lists/LayoutController.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Template.h"

SceneObject* LayoutController::AddItem()
{
    return _contentTrans && _item ? &_item->Copy(Owner().In(), *_contentTrans) : nullptr;
}

void LayoutController::DeleteAllItems()
{
    if (!_contentTrans || _contentTrans->Children().empty()) return;
    const auto& items = _contentTrans->Children();
    for (size_t i = items.size(); i-- > 0;)
        if (i < items.size()) items[i]->DestroyNow();
    RefreshItems();
}

void LayoutController::Fields(FieldList& f) { f("Item", _item)("ContentTrans", _contentTrans); }
