#include "Framework/Bank/BankItem.h"
#include "Engine/Data/Fields.h"
#include "Framework/Storage/OnlineStorageObject.h"

void BankItem::Fields(FieldList& f) { f("Id", Id)("Value", Value); }
void BankItemList::Fields(FieldList& f) { f("Items", Items, Replace); }
void DocumentChange::Fields(FieldList& f) { f("Document", Document)("Number", Number); }

BankItemsDTO& BankItemsDTO::RecordedIn(const StorageObject& document)
{
    Record = {document.StorageId(), document.VersionNo};
    return *this;
}

void BankItemsDTO::Fields(FieldList& f)
{
    f("Items", Items)("Meta", Meta, EmptyAsNull)("OnlyWhile", Condition, SkipNull);
}
