#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Storage/StorageTopics.h"

// The player's collectibles. After each operation, successful or not, what it may have changed is read again.
class CollectibleManager : public Object
{
public:
    const auto& GetExistingCollectibles() const { return _collectibleList->Collectibles; }
    Task<Response> SourceCollectibles(BankItemsDTO items);

private:
    Service<IBankApi> _bankApi;
    Service<Topic<NeedWalletUpdate>> _needWalletUpdate;
    Service<const BankDef> _collectibleList;
};
