#include "Framework/Events/EventsApi.h"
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
    return CallSkip(dto, {.Mode = insists ? CallMode::WithThePlayer : CallMode::InTurn});
}

Task<PrizesResponse> EventsApi::SendSkip(const SkipEventDTO& dto, const RequestStamp& stamp)
{
    return CallSkip(dto, {.Stamp = stamp, .Mode = CallMode::InTurn});
}

Task<PrizesResponse> EventsApi::CallSkip(const SkipEventDTO& dto, RpcOptions options)
{
    return _connection->Rpc<std::vector<PendingPrizeDTO>>("events_skip_mission", dto, std::move(options));
}
