#pragma once
#include "Framework/Bank/BankItem.h"
#include "Framework/SDictionary.h"
#include "Framework/Storage/OnlineStorageObject.h"

class InventoryDef : public DefinitionObject
{
public:
    int32_t MaxItems = 0;

    std::string DefinitionId() const override { return "inventory_defs"; }
    void Fields(FieldList& f) override;
};

// Something received from another player.
struct UserInventoryItem
{
    std::string Id;
    BankItem CurrencyItem;  // what it grants
    std::string SenderId, SenderName;
    int64_t CreateTS = 0;
    void Fields(FieldList& f);
};

class UserInventory : public OnlineStorageObject
{
public:
    SDictionary<std::string, UserInventoryItem> Items;

    std::string GetRPC() const override { return "inventory_get"; }
    bool Compress() const override { return false; }
    bool OnlineGet() const override { return true; }
    void Clear() override;  // not ready until the next read
    void Fields(FieldList& f) override;
};
