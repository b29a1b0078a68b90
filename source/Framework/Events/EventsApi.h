#pragma once
#include "Engine/Services/Service.h"
#include "Framework/Events/IEventsApi.h"
#include "Framework/Network/RequestStamp.h"

class BankApi;
class IGameServerConnection;
class UserWallet;
struct RpcOptions;

// The events on the server, whose errors it throws.
class EventsApi : public Object, public IEventsApi
{
public:
    Task<PrizesResponse> Claim(ClaimDTO dto) override { return ShowInWallet(SendClaim(dto, {})); }
    Task<ResponseOf<ActiveEventsDTO>> GetJoinableEvents() override;
    Task<Response> Join(JoinDTO dto) override { return SendJoin(dto, {}); }
    Task<PrizesResponse> Skip(SkipEventDTO dto, bool insists = false) override;

    // Of queued requests, which the server carries out once for each id.
    Task<PrizesResponse> SendClaim(const ClaimDTO& dto, const RequestStamp& stamp);
    Task<Response> SendJoin(const JoinDTO& dto, const RequestStamp& stamp);
    Task<PrizesResponse> SendSkip(const SkipEventDTO& dto, const RequestStamp& stamp);

private:
    Task<PrizesResponse> CallSkip(const SkipEventDTO& dto, RpcOptions options);
    Task<PrizesResponse> ShowInWallet(Task<PrizesResponse> call);

    Service<IGameServerConnection> _connection;
    Service<UserWallet> _wallet;
    Service<BankApi> _bankApi;
    int _underWay = 0;                // calls that bring prizes
    std::vector<BankItem> _received;  // and what they have brought meanwhile
};
