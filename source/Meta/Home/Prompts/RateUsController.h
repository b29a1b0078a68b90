#pragma once
#include "Engine/Services/Service.h"
#include "Meta/Home/Prompts/RateUsDialog.h"

class RemoteConfigManager;
class SeagullGiftData;
class WinStreakData;

// Asks for a rating at moments when the player is doing well. A service of the menu.
class RateUsController : public Object
{
public:
    Task<bool> ExecuteTask(bool winState);  // true when it has asked, and the dialog has gone
    bool IsDue(bool winState) const;

private:
    bool ShowRateUsMethod1(bool winState) const;  // late in the game, with the best gift
    bool ShowRateUsMethod2() const;               // early, on a streak
    int64_t GetLastRateTime() const;
    int GetLastRateLevel() const;

    Service<const RemoteConfigManager> _config;
    Service<const SeagullGiftData> _seagullGift;
    Service<const WinStreakData> _winStreak;
    Service<const UserWallet> _wallet;
    Service<const PlayerPrefsPro> _preferences;
    Service<const IOnlineTime> _onlineTime;
    Service<RateUsDialog::Factory> _dialog;
};
