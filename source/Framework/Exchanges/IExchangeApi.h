#pragma once
#include "Engine/Tasks/Task.h"
#include "Framework/Exchanges/Exchanges.h"
#include "Framework/Network/Response.h"

// Asking teammates for help and helping them. Every change of the ExchangesInbox is told by DoneExchangesUpdate. The
// gift operations answer every failure of the server; the donations throw it.
class IExchangeApi
{
public:
    static constexpr const char* LastExchangeKey = "LastExchangeTS";  // in the profile's metadata: the last request

    virtual ~IExchangeApi() = default;

    virtual Task<ResponseOf<ExchangeItem>> RequestDonate(RequestExchangeDTO dto) = 0;
    virtual Task<ResponseOf<ExchangeItem>> RequestGift(RequestExchangeDTO dto) = 0;
    virtual Task<Response> SendDonate(SendExchangeDTO dto) = 0;  // the sender pays
    virtual Task<Response> SendGift(SendExchangeDTO dto) = 0;    // the sender is paid: RewardForHelp
};
