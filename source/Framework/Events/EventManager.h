#pragma once
#include "Engine/Base/Clock.h"
#include "Engine/Services/Topic.h"
#include "Framework/Bank/IRecordApi.h"
#include "Framework/Events/IEventsApi.h"
#include "Framework/Events/UserEventList.h"
#include "Framework/Prize/IPrizeApi.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Sync/IStorageSync.h"
#include "Framework/Time/IOnlineTime.h"

// The menu's way to the timed events: joining, claiming, and looking up what was joined. It catches nothing.
class EventManager : public Object
{
public:
    EventManager(IStorageSync& storageSyncer, const EventDefList& eventDefList, IEventsApi& eventsApi,
        UserEventList& userEventList, IPrizeApi& prizeApi, IRecordApi& recordApi,
        Topic<NeedWalletUpdate>& needWalletUpdate, Topic<NeedBundleUpdate>& needBundleUpdate,
        Topic<NeedEventsUpdate>& needEventsUpdate, const IOnlineTime& onlineTime, const Clock& clock);

    Task<Response> AddRecord(std::vector<BankItem> records);
    Task<PrizesResponse> ClaimPrize(std::string eventId, std::string missionId);  // empty: every finished mission
    Task<Response> ClaimPendingPrizes(std::vector<PendingPrizeDTO> pendingPrizes);
    Task<Response> RegisterInEvent(std::string eventId);  // after a success GetUserEvent finds it
    void DeleteUserEvent(const std::string& eventId);     // on the device alone
    void RestoreUserEvent(UserEvent event);
    void SyncUserEvent();  // asks for wallet, bundles and events to be read again

    // None when the server could not be asked.
    Task<std::optional<ActiveEventsDTO>> GetJoinableEvents();
    Task<std::optional<std::vector<EventDef>>> GetActiveEvents();

    // None when it is not there. The pointers hold until the lists change: do not keep them across a wait.
    UserEvent* GetUserEvent(std::string_view id) const { return _userEventList.GetActive(id); }
    const EventDef* GetEventDef(std::string_view id) const { return _eventDefList.Get(id); }
    std::vector<UserEvent> GetUserEvents() const;

private:
    IStorageSync& _storageSyncer;
    const EventDefList& _eventDefList;
    IEventsApi& _eventsApi;
    UserEventList& _userEventList;
    IPrizeApi& _prizeApi;
    IRecordApi& _recordApi;
    Topic<NeedWalletUpdate>& _needWalletUpdate;
    Topic<NeedBundleUpdate>& _needBundleUpdate;
    Topic<NeedEventsUpdate>& _needEventsUpdate;
    const IOnlineTime& _onlineTime;
    const Clock& _clock;
};
