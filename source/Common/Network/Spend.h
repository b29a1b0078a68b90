#pragma once
#include "Common/Network/NetworkCaller.h"
#include "Framework/Bank/IBankApi.h"

// Takes a price from the wallet with the dialogs of the connection type. The unseen types never fail for want of a
// network: the price is taken once there is one. The caller checks the response.
inline Task<Response> Spend(NetworkCaller& caller, IBankApi& bank, BankItemsDTO price, ConnectionType connectionType)
{
    if (connectionType <= ConnectionType::NonForceRetry) return Caught(bank.CurrenciesSink(std::move(price)));
    return Caught(bank.Exchange(std::move(price), {}, caller.In(connectionType)));
}
