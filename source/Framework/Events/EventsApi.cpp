#include "Framework/Events/EventsApi.h"
#include "Framework/Bank/BankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Network/IGameServerConnection.h"

Task<ResponseOf<ActiveEventsDTO>> EventsApi::GetJoinableEvents()
{
    return _connection->Rpc<ActiveEventsDTO>("events_get_joinable");
}

Task<PrizesResponse> EventsApi::SendClaim(const ClaimDTO& dto, const RequestStamp& stamp)
{
    return _connection->Rpc<std::vector<PendingPrizeDTO>>("events_claim", dto, {.Stamp = stamp});
}

Task<Response> EventsApi::SendJoin(const JoinDTO& dto, const RequestStamp& stamp)
{
    return _connection->Rpc("events_join", dto, {.Stamp = stamp});
}

Task<PrizesResponse> EventsApi::Skip(SkipEventDTO dto, bool insists)
{
    return ShowInWallet(CallSkip(dto, {.Mode = insists ? CallMode::WithThePlayer : CallMode::InTurn}));
}

// The wallet has the prizes from the answer on: neither before, from a read that was faster, nor after, from the next.
// So whoever shows them finds them there. Those of two calls that are made together come together.
Task<PrizesResponse> EventsApi::ShowInWallet(Task<PrizesResponse> call)
{
    ++_underWay;
    ++_wallet->ChangesUnderWay;
    const TaskStatus end = co_await call.Ended();
    --_wallet->ChangesUnderWay;
    --_underWay;
    if (end == TaskStatus::Cancelled) co_return co_await call;
    if (end == TaskStatus::Succeeded)
        for (const PendingPrizeDTO& prize : (co_await call).Result)
            _received.insert(_received.end(), prize.Prize.Rewards.begin(), prize.Prize.Rewards.end());
    // Without prizes too, since this reads the wallet: what was read during the call has not been shown.
    if (_underWay == 0) _bankApi->Source(std::exchange(_received, {}), false).Forget();
    co_return co_await call;
}

Task<PrizesResponse> EventsApi::SendSkip(const SkipEventDTO& dto, const RequestStamp& stamp)
{
    return CallSkip(dto, {.Stamp = stamp, .Mode = CallMode::InTurn});
}

Task<PrizesResponse> EventsApi::CallSkip(const SkipEventDTO& dto, RpcOptions options)
{
    return _connection->Rpc<std::vector<PendingPrizeDTO>>("events_skip_mission", dto, std::move(options));
}
