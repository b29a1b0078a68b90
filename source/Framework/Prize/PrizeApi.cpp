#include "Framework/Prize/PrizeApi.h"
#include "Framework/Network/IGameServerConnection.h"

Task<ResponseOf<std::vector<PendingPrizeDTO>>> PrizeApi::GetPendingPrizes()
{
    return _connection->Rpc<std::vector<PendingPrizeDTO>>("prizes_get_pending");
}

Task<Response> PrizeApi::Claim(std::vector<PendingPrizeDTO> pending)
{
    std::vector<std::string> ids;
    for (const PendingPrizeDTO& prize : pending) ids.push_back(prize.Id);
    return _connection->Rpc("prizes_claim", ids);
}
