#include "Common/Ads/AdPause.h"
#include "Framework/Bank/SetAmount.h"
#include "Framework/Time/IOnlineTime.h"

// An amount has 31 bits, and Unix seconds need more from 2038 on. The upper ones are those of the present.
constexpr int64_t AmountRange = int64_t(INT32_MAX) + 1;

int64_t AdPause::End(const UserWallet& wallet, const IOnlineTime& onlineTime) const
{
    const int64_t lowerBits = wallet[WalletId];
    if (lowerBits <= 0) return 0;
    const int64_t latest = onlineTime.UtcNowOffset() + Length + IOnlineTime::Tolerance;
    return onlineTime.EndOfPause(latest - (latest - lowerBits) % AmountRange, Length);
}

void AdPause::Begin(IBankApi& bank, const UserWallet& wallet, const IOnlineTime& onlineTime) const
{
    SetAmount(bank, wallet, WalletId, (onlineTime.UtcNowOffset() + Length) % AmountRange).Forget();
}
