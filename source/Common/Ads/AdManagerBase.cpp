#include "Common/Ads/AdManagerBase.h"
#include "Common/Analytics/AnalyticsManager.h"
#include "Engine/Base/EnumNames.h"
#include "Engine/Base/Log.h"

bool AdManagerBase::IsReady()
{
    if (!_isReady) Load().Forget();
    return _isReady;
}

Task<bool> AdManagerBase::ShowRewardedAd(AdPlacement adPlacement)
{
    if (!IsReady()) co_return false;
    _isReady = false;
    const IAdNetwork::Showing shown = co_await _network->Show(AdId());
    if (shown.NeedsRestart) _initialized = false;
    if (shown.Failure.empty()) Log::Info("{0}: Rewarded ad full screen content closed.", Tag());
    else Log::Warning("{0}: Rewarded ad failed to open full screen content with error : {1}", Tag(), shown.Failure);
    if (shown.IsRewarded)
        _analytics->SendAdViewed(
            std::string(EnumNames<AdPlacement>[size_t(adPlacement)]), "RewardedAdComplete_" + Tag());
    if (LoadsAhead()) Load().Forget();
    co_return shown.IsRewarded;
}

Task<> AdManagerBase::Initialize()
{
    if (_initialized || std::exchange(_initializing, true)) co_return;
    const std::string failure = co_await _network->Initialize(Account());
    _initializing = false;
    _initialized = failure.empty();
    if (!_initialized) co_return Log::Warning("{0}: Init Failed: {1}", Tag(), failure);
    Log::Info("{0}: Init Success", Tag());
    if (LoadsAhead()) Load().Forget();
}

Task<> AdManagerBase::Load()
{
    if (std::exchange(_loading, true)) co_return;
    Initialize().Forget();
    Log::Info("{0}: Loading the rewarded ad.", Tag());
    const std::string failure = co_await _network->Load(AdId());
    _loading = false;
    _isReady = failure.empty();
    if (_isReady) Log::Info("{0}: Load Success: {1}", Tag(), AdId());
    else Log::Warning("{0}: Rewarded ad failed to load an ad with error : {1}", Tag(), failure);
}
