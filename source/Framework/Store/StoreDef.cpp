#include "Framework/Store/StoreDef.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Data/Fields.h"
#include "Framework/ABTest/ABTests.h"

const NameTable& NamesOf(ShopItemType) { return EnumTable<ShopItemType>(); }

void ShopItemDefBase::Fields(FieldList& f)
{
    f("Id", Id)("Sku", Sku)("Name", Name)("Type", Type)("Icon", Icon)("Background", Background)("Price", Price);
    f("PriceAfterDiscount", PriceAfterDiscount);
}
void ShopItemDef::Fields(FieldList& f)
{
    ShopItemDefBase::Fields(f);
    f("Amount", Amount)("AmountAfterDiscount", AmountAfterDiscount);
}
void ShopBundleItemDef::Fields(FieldList& f)
{
    ShopItemDefBase::Fields(f);
    f("BundleParts", BundleParts);
}
void StoreDef::Fields(FieldList& f)
{
    f("Items", Items, Replace)("Bundles", Bundles, Replace)("OutOfStoreBundles", OutOfStoreBundles, Replace);
}

std::vector<BankItem> ShopBundleItemDef::GetBankItems() const
{
    std::vector<BankItem> items;
    for (const BankItemList& part : BundleParts) items.insert(items.end(), part.Items.begin(), part.Items.end());
    return items;
}

StoreDef& StoreDefs::GetDef() const
{
    if (_storeDefs.empty()) throw std::logic_error("the shop has no catalogue");
    if (const std::string* group = _userAbTestList ? _userAbTestList->GroupOf("Store") : nullptr)
        for (StoreDef* def : _storeDefs)
            if (def->DefinitionId() == *group) return *def;
    return *_storeDefs.front();
}
