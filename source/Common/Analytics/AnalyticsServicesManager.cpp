#include "Common/Analytics/AnalyticsServicesManager.h"
#include "Common/Analytics/IEventServices.h"
#include "Common/Analytics/RemoteConfigManager.h"
#include "Engine/Base/Log.h"

Task<> AnalyticsServicesManager::StartServices()
{
    const std::string missing = co_await _services->CheckAndFixDependencies();
    if (!missing.empty())
    {
        Log::Error("Could not resolve all dependencies of the outside services: {0}", missing);
        co_return;
    }
    _ready = true;
    co_await _remoteConfig->FetchRemoteConfig();
}
