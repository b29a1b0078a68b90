#pragma once
#include <cstdint>

class RoyalLeagueTime;
class UserWallet;
struct IOnlineTime;

// When the travel deal is on offer: once, during the last three days of a league period. A service.
class TravelDealLogic
{
public:
    static constexpr int UNLOCK_LEVEL = 55;  // levels won

    TravelDealLogic(const UserWallet& wallet, RoyalLeagueTime& tournamentTime, const IOnlineTime& onlineTime)
        : _wallet(wallet), _tournamentTime(tournamentTime), _onlineTime(onlineTime)
    {}

    bool IsTravelDealActive() const;       // for this player
    bool IsTravelDealTimerActive() const;  // for anybody
    int64_t GetSalesEndTime() const;       // Unix seconds

private:
    const UserWallet& _wallet;
    RoyalLeagueTime& _tournamentTime;
    const IOnlineTime& _onlineTime;
};
