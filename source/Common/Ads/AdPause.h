#pragma once
#include "Common/Ads/AdManager.h"

class IBankApi;
class UserWallet;
struct IOnlineTime;

// The pause between two adverts of one placement. The wallet keeps its end.
struct AdPause
{
    const char* WalletId;
    int Length;  // seconds

    int64_t End(const UserWallet& wallet, const IOnlineTime& onlineTime) const;  // Unix seconds
    void Begin(IBankApi& bank, const UserWallet& wallet, const IOnlineTime& onlineTime) const;
};

inline constexpr AdPause OutOfMovePause{"AdTime", AdManager::AdCooldown};
inline constexpr AdPause MergePause{"MergeAdTime", AdManager::MergeAdCooldown};
