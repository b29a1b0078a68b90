#pragma once
#include "Engine/Tasks/Task.h"
#include "Framework/Bank/BankItem.h"
#include "Framework/Network/Response.h"

// Reports what a finished piece of play has earned: levels, coins, stars and whatever else counts.
class IRecordApi
{
public:
    virtual ~IRecordApi() = default;
    virtual Task<Response> AddRecord(BankItemsDTO records) = 0;
};
