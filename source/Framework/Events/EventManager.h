#pragma once
#include "Engine/Base/Clock.h"
#include "Engine/Services/Service.h"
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
    UserEvent* GetUserEvent(std::string_view id) const { return _userEventList->GetActive(id); }
    const EventDef* GetEventDef(std::string_view id) const { return _eventDefList->Get(id); }
    std::vector<UserEvent> GetUserEvents() const;

private:
    Service<IStorageSync> _storageSyncer;
    Service<const EventDefList> _eventDefList;
    Service<IEventsApi> _eventsApi;
    Service<UserEventList> _userEventList;
    Service<IPrizeApi> _prizeApi;
    Service<IRecordApi> _recordApi;
    Service<Topic<NeedWalletUpdate>> _needWalletUpdate;
    Service<Topic<NeedBundleUpdate>> _needBundleUpdate;
    Service<Topic<NeedEventsUpdate>> _needEventsUpdate;
    Service<const IOnlineTime> _onlineTime;
    Service<const Clock> _clock;
};
