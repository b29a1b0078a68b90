#include "Meta/Daily/LoginEvents.h"

#include "Engine/Base/Format.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Random.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Events/EventManager.h"
#include "Framework/Offline/OfflineEvents.h"
#include "Framework/Storage/Period.h"
#include "Framework/Sync/IStorageSync.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Utility/CalendarText.h"
#include "Framework/Utility/MidnightUtility.h"
#include "Framework/Utility/PlayerPrefsPro.h"

#include <algorithm>
#include <array>

static constexpr char ClaimedRewardKey[] = "ClaimedReward";  // a preference: when, in the device's zone
static constexpr std::array Weeks = {"DailyReward1", "DailyReward2"};

std::string LoginEvents::FinishedWeek() const
{
    return *std::ranges::max_element(Weeks, {}, [&](const char* id) { return _eventList->EventJoinTimes.Or(id, {}); });
}

// What was claimed in a future that the clock has left is waited for, but for a week at most: a clock that was wrong by
// years must not end the rewards.
int64_t LoginEvents::DueTime() const
{
    const UserEvent* daily = Daily();
    return daily ? _onlineTime->EndOfPause(daily->TimeoutTs, Week) : 0;
}

int64_t LoginEvents::SecondsUntilDue() const { return Daily() ? DueTime() - _onlineTime->UtcNowOffset() : 0; }

int64_t LoginEvents::NextMidnight() const { return MidnightUtility::GetMidNight(*_clock, _onlineTime->UtcNowOffset()); }

bool LoginEvents::HasUnsentRequests() const { return _queue && _queue->Pop(); }

// The server's list replaces the device's, so joins and claims that still wait in the queue must arrive first.
Task<Response> LoginEvents::ReadFromServer()
{
    if (HasUnsentRequests())
    {
        if (const Response reached = co_await Caught(_onlineTime->SyncTime()); !reached.IsSuccessful())
            co_return reached;
        constexpr double Patience = OfflineApi::RetryPause + 5, Step = 0.1;
        for (double waited = 0; waited < Patience && HasUnsentRequests(); waited += Step) co_await Delay(Step, Life());
        if (HasUnsentRequests()) co_return Response::OfflineError();
    }
    const Response response = co_await Caught(_storageSync->OnlineGet(*_eventList));
    if (response.IsSuccessful() && Daily() && Monthly()) co_await _storageSync->Save(*_eventList);
    co_return response;
}

Task<bool> LoginEvents::JoinMissing()
{
    if (!_joining.IsPending()) _joining = JoinBoth();
    const Task<bool> joining = _joining;
    co_return co_await joining;
}

Task<bool> LoginEvents::JoinBoth()
{
    if (!Daily() && !co_await Join(_random->Pick(Weeks), EventId, "daily")) co_return false;
    co_return Monthly() || co_await Join(MonthlyId, MonthlyId, "monthly");
}

Task<bool> LoginEvents::Join(std::string id, std::string alias, std::string kind)
{
    const ResponseOf<ActiveEventsDTO> joinable = co_await Caught(_eventsApi->GetJoinableEvents());
    if (!joinable.IsSuccessful())
    {
        Log::Warning("Couldnt Get joinable events {0}", joinable.ErrorMessage());
        co_return false;
    }
    const auto isIt = [&](const EventDef& def) { return def.AliasId == alias || def.Id == alias; };
    if (std::ranges::none_of(joinable.Result.Events, isIt))
    {
        // The server also leaves out what was joined in a call whose answer never came.
        if (!_queue && !(co_await ReadFromServer()).IsSuccessful()) co_return false;
        if (_eventList->GetActiveByAlias(alias)) co_return true;
        Log::Error("{0} Event not Exist", alias == EventId ? "Daily" : "Monthly");
        co_return false;
    }
    const Response joined = co_await Caught(_eventsApi->Join(JoinDTO(id, alias, *_clock, _onlineTime->UtcNowOffset())));
    if (!joined.IsSuccessful()) Log::Warning("Couldnt join {0} event {1}", kind, joined.ErrorMessage());
    // Without a queue only the server knows of the join, and the next look would join once more.
    if (!_queue) co_await ReadFromServer();
    co_return joined.IsSuccessful();
}

// An online build hears of the first skip only later, and begins both in one frame, so that no kill parts them. If the
// server refuses the week's day, another device has claimed both, and the month's is refused too.
Task<LoginEvents::Claimed> LoginEvents::Claim(UserEvent daily, UserEvent monthly)
{
    const Task<bool> week = Skip(std::move(daily), "Midnight");
    if (!week.IsPending() && !co_await week) co_return Claimed{};
    const Task<bool> month = Skip(std::move(monthly), "Midnight2");
    const bool hasWeek = co_await week;
    co_return Claimed{hasWeek, co_await month && hasWeek};
}

Task<bool> LoginEvents::Skip(UserEvent event, std::string logLabel)
{
    const int day = event.CurrentLevelIndex;
    const SkipEventDTO skip{.EventId = event.Id,
        .LevelIndex = day,
        .MissionId = day < 1 ? std::string("login") : Format("login{0}", day + 1),
        .MidNightTs = NextMidnight()};
    Log::Info("{0}: {1}", logLabel, skip.MidNightTs);
    const PrizesResponse response = co_await Caught(_eventsApi->Skip(skip, true));
    if (!_queue) _eventManager->SyncUserEvent();  // the prize and the next day are on the server only
    co_return response.IsSuccessful();
}

void LoginEvents::RememberClaim() { _preferences->SetString(ClaimedRewardKey, ToCalendarText(_onlineTime->Now())); }

bool LoginEvents::WasClaimedJustNow() const
{
    const std::optional<LocalTime> claimed = FromCalendarText(_preferences->GetString(ClaimedRewardKey));
    return claimed && std::chrono::abs(_onlineTime->Now() - *claimed) < std::chrono::minutes(20);
}
