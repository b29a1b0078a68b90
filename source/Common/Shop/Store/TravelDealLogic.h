#pragma once
#include "Engine/Services/Service.h"
#include <cstdint>

class RoyalLeagueTime;
class UserWallet;
struct IOnlineTime;

// When the travel deal is on offer: once, during the last three days of a league period. A service.
class TravelDealLogic
{
public:
    static constexpr int UNLOCK_LEVEL = 55;  // levels won

    bool IsTravelDealActive() const;       // for this player
    bool IsTravelDealTimerActive() const;  // for anybody
    int64_t GetSalesEndTime() const;       // Unix seconds

private:
    Service<const UserWallet> _wallet;
    Service<RoyalLeagueTime> _tournamentTime;
    Service<const IOnlineTime> _onlineTime;
};
