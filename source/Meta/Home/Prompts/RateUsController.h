#pragma once
#include "Meta/Home/Prompts/RateUsDialog.h"

class RemoteConfigManager;
class SeagullGiftData;
class WinStreakData;

// Asks for a rating at moments when the player is doing well. A service of the menu.
class RateUsController : public Object
{
public:
    RateUsController(const RemoteConfigManager& config, const SeagullGiftData& seagullGift,
        const WinStreakData& winStreak, const UserWallet& wallet, const PlayerPrefsPro& preferences,
        const IOnlineTime& onlineTime, RateUsDialog::Factory& dialog)
        : _config(config), _seagullGift(seagullGift), _winStreak(winStreak), _wallet(wallet), _preferences(preferences),
          _onlineTime(onlineTime), _dialog(dialog)
    {}

    Task<bool> ExecuteTask(bool winState);  // true when it has asked, and the dialog has gone
    bool IsDue(bool winState) const;

private:
    bool ShowRateUsMethod1(bool winState) const;  // late in the game, with the best gift
    bool ShowRateUsMethod2() const;               // early, on a streak
    int64_t GetLastRateTime() const;
    int GetLastRateLevel() const;

    const RemoteConfigManager& _config;
    const SeagullGiftData& _seagullGift;
    const WinStreakData& _winStreak;
    const UserWallet& _wallet;
    const PlayerPrefsPro& _preferences;
    const IOnlineTime& _onlineTime;
    RateUsDialog::Factory& _dialog;
};
