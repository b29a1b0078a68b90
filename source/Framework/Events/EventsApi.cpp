#include "Framework/Events/EventsApi.h"
#include "Framework/Network/IGameServerConnection.h"

Task<ResponseOf<ActiveEventsDTO>> EventsApi::GetJoinableEvents()
{
    return _connection.Rpc<ActiveEventsDTO>("events_get_joinable");
}

Task<PrizesResponse> EventsApi::SendClaim(const ClaimDTO& dto, const std::string& requestId)
{
    return _connection.Rpc<std::vector<PendingPrizeDTO>>("events_claim", dto, {.RequestId = requestId});
}

Task<Response> EventsApi::SendJoin(const JoinDTO& dto, const std::string& requestId)
{
    return _connection.Rpc("events_join", dto, {.RequestId = requestId});
}

Task<PrizesResponse> EventsApi::SendSkip(const SkipEventDTO& dto, const std::string& requestId)
{
    return _connection.Rpc<std::vector<PendingPrizeDTO>>("events_skip_mission", dto, {.RequestId = requestId});
}
