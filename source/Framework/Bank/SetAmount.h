#pragma once
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include <algorithm>

// Brings an amount to this value, by adding or removing the difference. For the times that the wallet keeps, which must
// also go back when the clock was set back.
inline Task<Response> SetAmount(
    IBankApi& bank, const UserWallet& wallet, const std::string& id, int64_t amount, const BankMeta& meta = {})
{
    const auto missing = int32_t(std::clamp<int64_t>(amount, 0, INT32_MAX) - std::max(0, wallet[id]));
    BankItemsDTO change({id, std::abs(missing)}, meta);
    change.OnlyWhile(id, wallet[id]);
    return missing < 0 ? bank.Sink(std::move(change)) : bank.Source(std::move(change));
}
