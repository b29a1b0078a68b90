#include "Framework/Inventory/UserInventory.h"

void InventoryDef::Fields(FieldList& f) { f("MaxItems", MaxItems); }
void UserInventoryItem::Fields(FieldList& f)
{
    f("Id", Id)("CurrencyItem", CurrencyItem)("SenderId", SenderId)("SenderName", SenderName)("CreateTS", CreateTS);
}
void UserInventory::Fields(FieldList& f) { f("Items", Items, Replace); }

void UserInventory::Clear()
{
    State = OnlineObjectState::Failed;
    Items.Clear();
}
