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

    LocalPushManager(NotificationDefs& defs, const UserWallet& wallet, UserEventList& events, IPushManager& pushManager,
        const DynamicTexts& texts, TournamentTime& tournamentTime, const IOnlineTime& onlineTime,
        InTeamTournamentTime& inTeamTime, TeamsTournamentTime& teamsTime, PlayerPrefsPro& preferences,
        const Clock& clock, Language& language);

    void SetLocalNotifications() { Reschedule().Forget(); }  // all anew, from the player's present state

    static int64_t QuietHoursDelay(LocalTime due);  // seconds by which it is put off, until the hour after nine

private:
    void Start() override;
    Task<> InitializeBackEnd();
    Task<> Reschedule();
    std::optional<int64_t> SecondsUntil(NotificationType type);  // none: this notification is not needed
    void ScheduleNotification(const NotificationData& model, int64_t extraDelay);

    NotificationDefs& _defs;
    const UserWallet& _wallet;
    UserEventList& _events;
    IPushManager& _pushManager;
    const DynamicTexts& _texts;
    TournamentTime& _tournamentTime;
    const IOnlineTime& _onlineTime;
    InTeamTournamentTime& _inTeamTime;
    TeamsTournamentTime& _teamsTime;
    PlayerPrefsPro& _preferences;
    const Clock& _clock;
    Language& _language;
    bool _isWaiting = false;  // to reschedule
};
