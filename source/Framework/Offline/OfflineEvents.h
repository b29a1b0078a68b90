#pragma once
#include "Engine/Base/Clock.h"
#include "Engine/Services/Service.h"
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

    Service<EventsApi> _online;
    Service<EventDefList> _defList;
    Service<UserEventList> _userEvents;
    Service<Topic<DoneEventsUpdate>> _doneEventsUpdate;
    Service<OfflineBank> _offlineBank;
    Service<const IOnlineTime> _onlineTime;
    Service<const Clock> _clock;
};
