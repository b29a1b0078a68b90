#include "Framework/Offline/OfflineEvents.h"
#include "Framework/Events/EventsApi.h"
#include "Framework/Offline/OfflineBank.h"
#include "Framework/Utility/MidnightUtility.h"

EventRules OfflineEvents::Rules() const
{
    const int64_t now = _onlineTime->UtcNowOffset();
    return {*_defList, *_userEvents, now, MidnightUtility::GetMidNight(*_clock, now)};
}

EventRules::Pay OfflineEvents::PayFromWallet() const
{
    return [this](const std::vector<BankItem>& price) {
        if (!_offlineBank->SinkNoSend(price).IsSuccessful()) throw ResponseException("Failed to sink");
    };
}

PrizesResponse OfflineEvents::Grant(EventRules::Prizes prizes)
{
    for (const PendingPrizeDTO& prize : prizes) _offlineBank->SourceNoSend(prize.Prize.Rewards);
    return {Response::Success(), std::move(prizes)};
}

Task<ResponseOf<ActiveEventsDTO>> OfflineEvents::GetJoinableEvents()
{
    co_return ResponseOf<ActiveEventsDTO>(Response::Success(), Rules().Joinable());
}

Task<Response> OfflineEvents::Join(JoinDTO dto)
{
    try
    {
        Rules().Join(dto, PayFromWallet());
    }
    catch (const ResponseException& unpaid)
    {
        co_return Response::Error(unpaid);
    }
    EnqueueRequest(dto, "Join");
    co_return Response::Success();
}

// Queued also when it is refused here: the server may know of progress that this device does not.
Task<PrizesResponse> OfflineEvents::Claim(ClaimDTO dto)
{
    EnqueueRequest(dto, "Claim");
    co_return ClaimNoSend(dto);
}

PrizesResponse OfflineEvents::ClaimNoSend(const ClaimDTO& dto) { return Grant(Rules().Claim(dto)); }

Task<PrizesResponse> OfflineEvents::Skip(SkipEventDTO dto, bool)
{
    EventRules::Prizes prizes;
    try
    {
        prizes = Rules().Skip(dto, PayFromWallet());
    }
    catch (const ResponseException& unpaid)
    {
        co_return Response::Error(unpaid);
    }
    EnqueueRequest(dto, "Skip");
    PrizesResponse response = Grant(std::move(prizes));
    _doneEventsUpdate->Publish();
    co_return response;
}

Task<Response> OfflineEvents::SendRequestToServer(PendingOfflineRequest request)
{
    if (request.Func == "Claim") co_return co_await _online->SendClaim(Convert<ClaimDTO>(request), request.Stamp);
    if (request.Func == "Skip") co_return co_await _online->SendSkip(Convert<SkipEventDTO>(request), request.Stamp);
    if (request.Func != "Join") FailUnknown(request);
    Log::Info("Send Join Request");
    co_return co_await _online->SendJoin(Convert<JoinDTO>(request), request.Stamp);
}
