#pragma once
#include "Engine/Services/Topic.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Storage/StorageTopics.h"

// The bank by kind of possession. Each operation, successful or not, is followed by a request to read again what it
// may have changed.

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

class ItemManager : public Object
{
public:
    ItemManager(IBankApi& bankApi, Topic<NeedWalletUpdate>& needWalletUpdate, const BankDef& itemList)
        : _bankApi(bankApi), _needWalletUpdate(needWalletUpdate), _itemList(itemList)
    {}

    const auto& GetExistingItems() const { return _itemList.Items; }
    Task<Response> SinkItems(BankItemsDTO items) { return ThenReadWallet(_bankApi.ItemsSink(std::move(items))); }
    Task<Response> SourceItems(BankItemsDTO items) { return ThenReadWallet(_bankApi.ItemsSource(std::move(items))); }

private:
    Task<Response> ThenReadWallet(Task<Response> call);

    IBankApi& _bankApi;
    Topic<NeedWalletUpdate>& _needWalletUpdate;
    const BankDef& _itemList;
};

class BundleManager : public Object
{
public:
    BundleManager(const UserBundleList& bundleList, IBankApi& bankApi, Topic<NeedBundleUpdate>& needBundleUpdate,
        Topic<NeedWalletUpdate>& needWalletUpdate)
        : _bundleList(bundleList), _bankApi(bankApi), _needBundleUpdate(needBundleUpdate),
          _needWalletUpdate(needWalletUpdate)
    {}

    std::vector<UserBundle> GetUserBundles() const;
    Task<ResponseOf<std::string>> SourceBundle(BundleSourceDTO dto);
    Task<Response> OpenBundle(std::string id);
    Task<Response> ForceOpenBundle(std::string id);
    Task<Response> ActivateBundle(std::string id);
    Task<Response> ReduceBundleUnlockTime(ReduceTimeDTO dto);

private:
    template <class R> Task<R> ThenReadBundles(Task<R> call);
    template <class R> Task<R> ThenReadBundlesAndWallet(Task<R> call);

    const UserBundleList& _bundleList;
    IBankApi& _bankApi;
    Topic<NeedBundleUpdate>& _needBundleUpdate;
    Topic<NeedWalletUpdate>& _needWalletUpdate;
};
