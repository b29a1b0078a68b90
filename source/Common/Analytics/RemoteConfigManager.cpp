#include "Common/Analytics/RemoteConfigManager.h"
#include "Engine/Base/Log.h"
#include <algorithm>

Task<> RemoteConfigManager::FetchRemoteConfig()
{
    Log::Info("Fetching data...");
    std::optional<Json> fetched = co_await _service->Fetch();
    if (!fetched || !fetched->IsObject()) co_return;
    _values = std::move(*fetched);
    Log::Info("Remote data loaded and ready (last fetch time {0}).", Clock::ToIso(_clock->Utc()));
    Log::Info("Remote Config Init Successfully");
}

int RemoteConfigManager::Whole(std::string_view key, int byDefault) const
{
    return int(std::clamp<double>(_values[key].AsNumber(byDefault), INT_MIN, INT_MAX));
}
