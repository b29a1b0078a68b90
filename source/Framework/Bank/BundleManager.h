#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Storage/StorageTopics.h"

// The player's bundles. After each operation, successful or not, what it may have changed is read again.
class BundleManager : public Object
{
public:
    std::vector<UserBundle> GetUserBundles() const;
    Task<ResponseOf<std::string>> SourceBundle(BundleSourceDTO dto);
    Task<Response> OpenBundle(std::string id);
    Task<Response> ForceOpenBundle(std::string id);
    Task<Response> ActivateBundle(std::string id);
    Task<Response> ReduceBundleUnlockTime(ReduceTimeDTO dto);

private:
    template <class R> Task<R> ThenReadBundles(Task<R> call);
    template <class R> Task<R> ThenReadBundlesAndWallet(Task<R> call);

    Service<const UserBundleList> _bundleList;
    Service<IBankApi> _bankApi;
    Service<Topic<NeedBundleUpdate>> _needBundleUpdate;
    Service<Topic<NeedWalletUpdate>> _needWalletUpdate;
};
