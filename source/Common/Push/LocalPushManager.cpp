#include "Common/Push/LocalPushManager.h"
#include "Common/Text/DynamicTexts.h"
#include "Engine/Base/EnumNames.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Events/UserEventList.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Tournament/TournamentTimes.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include <algorithm>

static int64_t SecondsIntoDay(LocalTime time)
{
    return floor<std::chrono::seconds>(time - floor<std::chrono::days>(time)).count();
}

void LocalPushManager::Start()
{
    // They keep the words they were scheduled with.
    _language->Changed.Subscribe(Life(), [this](const LanguageChanged&) { SetLocalNotifications(); });
    InitializeBackEnd().Forget();
}

Task<> LocalPushManager::InitializeBackEnd()
{
    co_await Frames(2, Life());
    _pushManager->Initialize();
}

Task<> LocalPushManager::Reschedule()
{
    if (std::exchange(_isWaiting, true)) co_return;  // offline, every level would add one more
    co_await _defs->WaitToBeReady();
    co_await WaitWhile([this] { return !_pushManager->Initialized(); }, Life());
    _isWaiting = false;
    _pushManager->ClearAllNotifications();
    for (const NotificationData& model : _defs->GetDef().Notifs)
        if (std::optional<int64_t> extraDelay = SecondsUntil(model.Type)) ScheduleNotification(model, *extraDelay);
}

std::optional<int64_t> LocalPushManager::SecondsUntil(NotificationType type)
{
    constexpr int64_t FullHearts = 5, SecondsPerHeart = 1800;
    const int64_t now = _onlineTime->UtcNowOffset(), hearts = GetHeart(*_wallet);
    switch (type)
    {
    case NotificationType::AfterClose:
    case NotificationType::WeeklyComeBack: return 0;
    case NotificationType::DailyGift:
        if ((*_wallet)[BankId::Level] < DailyUnlockLevel || !_events->GetActiveByAlias(DailyEventId))
            return std::nullopt;
        return Day - SecondsIntoDay(_clock->Local());
    case NotificationType::FullHeart:
        if (hearts >= FullHearts) return std::nullopt;
        return (FullHearts - hearts) * SecondsPerHeart;
    case NotificationType::OneHeart:
        if (hearts >= 1) return std::nullopt;
        return 0;
    case NotificationType::StartLevelTournament: return _tournamentTime->GetEndTs(now) - now;
    case NotificationType::StartInTeamTournament: return _inTeamTime->GetStartTs(now) - now;
    case NotificationType::StartTeamTournament: return _teamsTime->GetStartTs(now) - now;
    case NotificationType::MergeAdReady:
        if (!_preferences->HasKey(MergeAdViewedKey)) return std::nullopt;
        _preferences->DeleteKey(MergeAdViewedKey);
        return 0;
    default: return std::nullopt;
    }
}

void LocalPushManager::ScheduleNotification(const NotificationData& model, int64_t extraDelay)
{
    constexpr int64_t Furthest = 366 * Day;  // whatever the server's numbers are
    int64_t delay = std::clamp<int64_t>(model.Delay + std::clamp(extraDelay, -Furthest, Furthest), 0, Furthest);
    if (!model.IgnoreQuietHours) delay += QuietHoursDelay(_clock->Local() + std::chrono::seconds(delay));

    const std::string name(EnumNames<NotificationType>[size_t(model.Type)]);
    _pushManager->ScheduleNotification(
        {model, _texts->GetText(name + "_Notif_Title"), _texts->GetText(name + "_Notif_Text"), int32_t(delay)});
}

int64_t LocalPushManager::QuietHoursDelay(LocalTime due)
{
    constexpr int64_t FirstLoudHour = 9;
    return std::max<int64_t>(0, FirstLoudHour - SecondsIntoDay(due) / 3600) * 3600;
}
