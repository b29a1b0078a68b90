#pragma once
#include "Engine/Base/Clock.h"
#include "Engine/Services/Service.h"
#include "Framework/Events/IEventsApi.h"
#include "Framework/Events/UserEventList.h"

#include <optional>

class EventManager;
class IStorageSync;
class OfflineEvents;
class PlayerPrefsPro;
class Random;
struct IOnlineTime;

// The two events behind the login rewards: a week, in one of two variants, and a month. Each level of them is a day,
// and is claimed by skipping its mission. A service.
class LoginEvents : public Object
{
public:
    static constexpr const char* EventId = "DailyRewardNew";  // the alias of the week's variants
    static constexpr const char* MonthlyId = "MonthlyReward";

    void SetQueue(const OfflineEvents* queue) { _queue = queue; }  // none in a build that queues nothing

    bool FirstSeen = false;  // the dialog opens by itself only at the first look in a run of the game

    // None while the player has not joined. The pointers hold until the list changes.
    const UserEvent* Daily() const { return _eventList->GetActiveByAlias(EventId); }
    const UserEvent* Monthly() const { return _eventList->GetActive(MonthlyId); }
    std::string FinishedWeek() const;  // the variant that ended last: the next is joined at once, and may be the other
    int64_t DueTime() const;           // Unix seconds, of the next claim
    int64_t SecondsUntilDue() const;   // 0 or less: a claim is due
    int64_t NextMidnight() const;

    Task<Response> ReadFromServer();  // the list of events, which it keeps on the device too
    Task<bool> JoinMissing();         // whether the player has both now; callers at the same time share one attempt
    bool IsJoining() const { return _joining.IsPending(); }

    struct Claimed
    {
        bool Week = false, Month = false;
    };
    Task<Claimed> Claim(UserEvent daily, UserEvent monthly);  // the month's day only with the week's

    void RememberClaim();
    bool WasClaimedJustNow() const;

private:
    bool HasUnsentRequests() const;
    Task<bool> JoinBoth();
    Task<bool> Join(std::string id, std::string alias, std::string kind);
    Task<bool> Skip(UserEvent event, std::string logLabel);

    Service<IEventsApi> _eventsApi;
    Service<UserEventList> _eventList;
    Service<IStorageSync> _storageSync;
    Service<IOnlineTime> _onlineTime;
    Service<const Clock> _clock;
    Service<Random> _random;
    Service<PlayerPrefsPro> _preferences;
    Service<EventManager> _eventManager;
    const OfflineEvents* _queue = nullptr;
    Task<bool> _joining;
};
