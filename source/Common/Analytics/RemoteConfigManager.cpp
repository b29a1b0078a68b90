#include "Common/Analytics/RemoteConfigManager.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Assets.h"
#include "Engine/Tasks/Waits.h"
#include <algorithm>
#include <climits>

Task<std::optional<Json>> AuthoredRemoteValues::Fetch()
{
    co_await NextFrame(Life());
    co_return _assets.ReadJson("settings/remote-values");
}

Task<> RemoteConfigManager::FetchRemoteConfig()
{
    Log::Info("Fetching data...");
    std::optional<Json> fetched = co_await _service.Fetch();
    if (!fetched || !fetched->IsObject()) co_return;
    _values = std::move(*fetched);
    Log::Info("Remote data loaded and ready (last fetch time {0}).", Clock::ToIso(_clock.Utc()));
    Log::Info("Remote Config Init Successfully");
}

int RemoteConfigManager::Whole(std::string_view key, int byDefault) const
{
    return int(std::clamp<double>(_values[key].AsNumber(byDefault), INT_MIN, INT_MAX));
}
