#pragma once
#include "Engine/Services/Topic.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Storage/StorageTopics.h"

// The player's collectibles. After each operation, successful or not, what it may have changed is read again.
class CollectibleManager : public Object
{
public:
    CollectibleManager(IBankApi& bankApi, Topic<NeedWalletUpdate>& needWalletUpdate, const BankDef& collectibleList)
        : _bankApi(bankApi), _needWalletUpdate(needWalletUpdate), _collectibleList(collectibleList)
    {}

    const auto& GetExistingCollectibles() const { return _collectibleList.Collectibles; }
    Task<Response> SourceCollectibles(BankItemsDTO items);

private:
    IBankApi& _bankApi;
    Topic<NeedWalletUpdate>& _needWalletUpdate;
    const BankDef& _collectibleList;
};
