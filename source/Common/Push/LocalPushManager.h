#pragma once
#include "Common/Push/IPushManager.h"
#include "Engine/Base/Clock.h"
#include "Engine/Services/Service.h"

class DynamicTexts;
class InTeamTournamentTime;
class Language;
class PlayerPrefsPro;
class TeamsTournamentTime;
class TournamentTime;
class UserEventList;
class UserWallet;
struct IOnlineTime;

// The notifications that call the player back: hearts are full, a gift waits, a tournament begins.
class LocalPushManager : public Object, public IStart
{
public:
    static constexpr int DailyUnlockLevel = 9;
    static constexpr const char* DailyEventId = "DailyRewardNew";
    static constexpr const char* MergeAdViewedKey = "MergeAdViewed";  // a preference; whoever shows that advert sets it

    void SetLocalNotifications() { Reschedule().Forget(); }  // all anew, from the player's present state

    static int64_t QuietHoursDelay(LocalTime due);  // seconds by which it is put off, until the hour after nine

private:
    void Start() override;
    Task<> InitializeBackEnd();
    Task<> Reschedule();
    std::optional<int64_t> SecondsUntil(NotificationType type);  // none: this notification is not needed
    void ScheduleNotification(const NotificationData& model, int64_t extraDelay);

    Service<NotificationDefs> _defs;
    Service<const UserWallet> _wallet;
    Service<UserEventList> _events;
    Service<IPushManager> _pushManager;
    Service<const DynamicTexts> _texts;
    Service<TournamentTime> _tournamentTime;
    Service<const IOnlineTime> _onlineTime;
    Service<InTeamTournamentTime> _inTeamTime;
    Service<TeamsTournamentTime> _teamsTime;
    Service<PlayerPrefsPro> _preferences;
    Service<const Clock> _clock;
    Service<Language> _language;
    bool _isWaiting = false;  // to reschedule
};
