#include "Meta/Home/Prompts/RateUsController.h"

#include "Common/Analytics/RemoteConfigManager.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/StoredTime.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/SeagullGiftData.h"
#include "Framework/Storage/WinStreakData.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Utility/PlayerPrefsPro.h"

Task<bool> RateUsController::ExecuteTask(bool winState)
{
    if (!IsDue(winState)) co_return false;
    if (Ref<RateUsDialog> dialog = co_await _dialog->Create()) co_await WaitUntilGone(*dialog);
    co_return true;
}

bool RateUsController::IsDue(bool winState) const
{
    constexpr int64_t Pause = 14 * 24 * 3600;  // seconds after "Not now"
    if (!_config->RATEME_ENABLED() || (*_wallet)[RateUsDialog::RatedId] >= 1) return false;
    if (_onlineTime->EndOfPause(GetLastRateTime() + Pause, Pause) > _onlineTime->UtcNowOffset()) return false;
    return ShowRateUsMethod1(winState) || ShowRateUsMethod2();
}

bool RateUsController::ShowRateUsMethod1(bool winState) const
{
    if (!winState || _seagullGift->Index() < SeagullGiftData::MaxIndex) return false;
    const int64_t level = (*_wallet)[BankId::Level];
    return level >= _config->RATEME_FIRST_SHOW() && level - GetLastRateLevel() >= _config->RATEME_INTERVAL();
}

bool RateUsController::ShowRateUsMethod2() const
{
    const int level = (*_wallet)[BankId::Level], streak = _winStreak->Index();
    return (level == 4 && streak >= 4) || ((level == 8 || level == 14) && streak >= 3);
}

int64_t RateUsController::GetLastRateTime() const
{
    return StoredTime(*_preferences, RateUsDialog::PutOffTimeKey).value_or(-1);
}

int RateUsController::GetLastRateLevel() const { return _preferences->GetInt(RateUsDialog::PutOffLevelKey, -200); }
