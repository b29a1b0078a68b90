#pragma once
#include "Engine/Tasks/Task.h"
#include "Framework/Events/EventRequests.h"
#include "Framework/Network/Response.h"
#include "Framework/Prize/PendingPrizeDTO.h"

using PrizesResponse = ResponseOf<std::vector<PendingPrizeDTO>>;

// Joining timed events and claiming their prizes. What the rules refuse is thrown, and so is trouble on the way.
class IEventsApi
{
public:
    virtual ~IEventsApi() = default;

    virtual Task<PrizesResponse> Claim(ClaimDTO dto) = 0;  // the prizes are granted by this call
    virtual Task<ResponseOf<ActiveEventsDTO>> GetJoinableEvents() = 0;
    virtual Task<Response> Join(JoinDTO dto) = 0;
    // Finishes a mission for its price, and claims it. An online build that has no answer may insist, with the player's
    // help; else the call fails, and the next read of the events tells what has become of it.
    virtual Task<PrizesResponse> Skip(SkipEventDTO dto, bool insists = false) = 0;
};
