#include "Framework/Bank/BundleManager.h"

template <class R> Task<R> BundleManager::ThenReadBundles(Task<R> call)
{
    R response = co_await call;
    _needBundleUpdate->Publish();
    co_return response;
}

template <class R> Task<R> BundleManager::ThenReadBundlesAndWallet(Task<R> call)
{
    R response = co_await ThenReadBundles(call);
    _needWalletUpdate->Publish();
    co_return response;
}

std::vector<UserBundle> BundleManager::GetUserBundles() const
{
    std::vector<UserBundle> bundles;
    for (const auto& [id, bundle] : _bundleList->GetAll()) bundles.push_back(bundle);
    return bundles;
}

Task<ResponseOf<std::string>> BundleManager::SourceBundle(BundleSourceDTO dto)
{
    return ThenReadBundlesAndWallet(_bankApi->BundleSource(std::move(dto)));
}

Task<Response> BundleManager::OpenBundle(std::string id)
{
    return ThenReadBundlesAndWallet(_bankApi->BundleOpen(std::move(id)));
}

Task<Response> BundleManager::ForceOpenBundle(std::string id)
{
    return ThenReadBundlesAndWallet(_bankApi->BundleForceOpen(std::move(id)));
}

Task<Response> BundleManager::ActivateBundle(std::string id)
{
    return ThenReadBundles(_bankApi->BundleActivate(std::move(id)));
}

Task<Response> BundleManager::ReduceBundleUnlockTime(ReduceTimeDTO dto)
{
    return ThenReadBundles(_bankApi->BundleReduceUnlockTime(std::move(dto)));
}
