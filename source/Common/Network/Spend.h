#pragma once
#include "Common/Network/NetworkCaller.h"
#include "Framework/Bank/IBankApi.h"

// Takes a price from the wallet with the retries and dialogs of the connection type. The caller checks the response.
inline Task<Response> Spend(NetworkCaller& caller, IBankApi& bank, BankItemsDTO price, ConnectionType connectionType)
{
    return caller.Invoke([&bank, price] { return Caught(bank.CurrenciesSink(price)); }, connectionType);
}
