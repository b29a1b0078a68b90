#pragma once
#include "Engine/Base/Clock.h"
#include "Framework/Events/EventRules.h"
#include "Framework/Events/IEventsApi.h"
#include "Framework/Offline/OfflineApi.h"
#include "Framework/Time/IOnlineTime.h"

class EventsApi;
class OfflineBank;

// Joins, claims and skips on the device at once, and tells the server later. What the rules refuse throws
// RuleViolation; a price that cannot be paid gives a failed response.
class OfflineEvents : public OfflineApi, public IEventsApi
{
public:
    OfflineEvents(EventsApi& online, EventDefList& defList, UserEventList& userEvents,
        Topic<DoneEventsUpdate>& doneEventsUpdate, OfflineBank& offlineBank, const IOnlineTime& onlineTime,
        const Clock& clock);

    Task<PrizesResponse> Claim(ClaimDTO dto) override;
    Task<ResponseOf<ActiveEventsDTO>> GetJoinableEvents() override;
    Task<Response> Join(JoinDTO dto) override;
    Task<PrizesResponse> Skip(SkipEventDTO dto, bool insists = false) override;

    PrizesResponse ClaimNoSend(const ClaimDTO& dto);
    void AddRecords(std::span<const BankItem> items) { Rules().AddRecords(items); }

private:
    std::string SaveKey() const override { return "PendingRequests_Events"; }
    Task<Response> SendRequestToServer(PendingOfflineRequest request) override;

    EventRules Rules() const;
    EventRules::Pay PayFromWallet() const;
    PrizesResponse Grant(EventRules::Prizes prizes);

    EventsApi& _online;
    EventDefList& _defList;
    UserEventList& _userEvents;
    Topic<DoneEventsUpdate>& _doneEventsUpdate;
    OfflineBank& _offlineBank;
    const IOnlineTime& _onlineTime;
    const Clock& _clock;
};
