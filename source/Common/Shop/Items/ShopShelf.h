#pragma once
#include "Common/Shop/Store/IPurchaseHandler.h"
#include "Engine/Scene/Component.h"
#include "Framework/SDictionary.h"

#include <functional>
#include <set>
#include <string>

class Template;

// Holds the cards of a shop as its children, each on the template of its type. A layout beside it places them.
class ShopShelf : public Component
{
public:
    // The position is the entry's turn in sliding in. An entry of a type without a template is left out.
    SceneObject* Add(int position, const StoreItemData& entry, std::function<void()> onClick);
    void DeleteAllItems();

    void Fields(FieldList& f) override;

private:
    SDictionary<ShopItemType, AssetRef<Template>> _shopItemDic;
    std::set<std::string> _seen;  // ids of what has slid in before: listed again, it stands in its place at once
};
