#include "Common/Ads/AdManager.h"
#include "Engine/Scene/Scene.h"

Task<bool> AdManager::ShowRewardedAd(AdPlacement placement)
{
    AdManagerBase* network = FirstReady();
    if (!network) co_return false;
    co_return co_await network->ShowRewardedAd(placement);
}

AdManagerBase* AdManager::FirstReady()
{
    for (const Ref<AdManagerBase>& network : _adManagers)
        if (network->IsReady()) return network.Get();
    return nullptr;
}

void AdManager::Fields(FieldList& f) { f.FIELDS(_adManagers); }
