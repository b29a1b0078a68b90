#include "Framework/Bank/BankItem.h"
#include "Engine/Data/Fields.h"

void BankItem::Fields(FieldList& f) { f("Id", Id)("Value", Value); }
void BankItemList::Fields(FieldList& f) { f("Items", Items, Replace); }
void BankItemsDTO::Fields(FieldList& f) { f("Items", Items)("Meta", Meta, EmptyAsNull); }
