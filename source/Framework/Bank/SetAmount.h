#pragma once
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"

// Brings an amount to this value, by adding or removing the difference. For the times that the wallet keeps, which must
// also go back when the clock was set back.
inline Task<Response> SetAmount(
    IBankApi& bank, const UserWallet& wallet, const std::string& id, int32_t amount, const BankMeta& meta = {})
{
    const int32_t missing = amount - wallet[id];
    if (missing < 0) return bank.Sink({{id, -missing}, meta});
    return bank.Source({{id, missing}, meta});
}
