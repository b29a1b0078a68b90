#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Storage/StorageTopics.h"

// The player's items. After each operation, successful or not, what it may have changed is read again.
class ItemManager : public Object
{
public:
    const auto& GetExistingItems() const { return _itemList->Items; }
    Task<Response> SinkItems(BankItemsDTO items) { return ThenReadWallet(_bankApi->ItemsSink(std::move(items))); }
    Task<Response> SourceItems(BankItemsDTO items) { return ThenReadWallet(_bankApi->ItemsSource(std::move(items))); }

private:
    Task<Response> ThenReadWallet(Task<Response> call);

    Service<IBankApi> _bankApi;
    Service<Topic<NeedWalletUpdate>> _needWalletUpdate;
    Service<const BankDef> _itemList;
};
