#include "Framework/Bank/BankDef.h"
#include "Engine/Data/EnumTable.h"

const NameTable& NamesOf(BundleContentType) { return EnumTable<BundleContentType>(); }

void CurrencyDef::Fields(FieldList& f)
{
    f("Id", Id)("BaseValue", BaseValue)("HasMax", HasMax)("MaxCapacity", MaxCapacity)("IsAutoSource", IsAutoSource);
    f("AutoSourceInterval", AutoSourceInterval)("AutoSourceCount", AutoSourceCount)("InitialCount", InitialCount);
}
void CollectibleDef::Fields(FieldList& f) { f("Id", Id); }
void ItemDef::Fields(FieldList& f) { f("Id", Id)("Rarity", Rarity); }
void BundleContent::Fields(FieldList& f)
{
    f("Type", Type)("Id", Id)("LowerRange", LowerRange)("UpperRange", UpperRange)("Possibility", Possibility);
}
void BundleDef::Fields(FieldList& f)
{
    f("Id", Id)("Rarity", Rarity)("UnlockDuration", UnlockDuration)("Contents", Contents, Replace);
}
void BankDef::Fields(FieldList& f)
{
    f("Bundles", Bundles)("Collectibles", Collectibles);
    f("Currencies", Currencies)("Items", Items);
}
