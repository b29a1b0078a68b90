#pragma once
#include "Engine/Services/Service.h"
#include "Framework/Prize/IPrizeApi.h"

class IGameServerConnection;

// It throws the server's errors.
class PrizeApi : public IPrizeApi
{
public:
    Task<ResponseOf<std::vector<PendingPrizeDTO>>> GetPendingPrizes() override;
    Task<Response> Claim(std::vector<PendingPrizeDTO> pending) override;

private:
    Service<IGameServerConnection> _connection;
};
