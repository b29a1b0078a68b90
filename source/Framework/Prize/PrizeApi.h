#pragma once
#include "Framework/Prize/IPrizeApi.h"

class IGameServerConnection;

// It throws the server's errors.
class PrizeApi : public IPrizeApi
{
public:
    explicit PrizeApi(IGameServerConnection& connection) : _connection(connection) {}

    Task<ResponseOf<std::vector<PendingPrizeDTO>>> GetPendingPrizes() override;
    Task<Response> Claim(std::vector<PendingPrizeDTO> pending) override;

private:
    IGameServerConnection& _connection;
};
