#pragma once
#include "Engine/Tasks/Task.h"
#include "Framework/Network/Response.h"

// Moves what other players have sent from the UserInventory into the wallet.
class IInventoryApi
{
public:
    virtual ~IInventoryApi() = default;
    virtual Task<Response> ClaimItem(std::string itemId) = 0;
};
