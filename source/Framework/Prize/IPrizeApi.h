#pragma once
#include "Engine/Tasks/Task.h"
#include "Framework/Network/Response.h"
#include "Framework/Prize/PendingPrizeDTO.h"

// Prizes that the server holds for the player.
class IPrizeApi
{
public:
    virtual ~IPrizeApi() = default;

    virtual Task<ResponseOf<std::vector<PendingPrizeDTO>>> GetPendingPrizes() = 0;
    virtual Task<Response> Claim(std::vector<PendingPrizeDTO> pending) = 0;  // the caller has the wallet read again
};
