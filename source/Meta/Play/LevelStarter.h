#pragma once
#include "Common/ShellMessages.h"
#include "Engine/Services/Topic.h"
#include "Engine/Tasks/Task.h"

#include <functional>
#include <string>
#include <vector>

class AnalyticsManager;
class AreaLogic;
class AreasCollection;
class EventDefList;
class IBankApi;
class IStorageApi;
class LoadingPanel;
class NetworkCaller;
class PlayerLevels;
class SeagullGiftData;
class UserWallet;
class VelmoraScenes;
class WinStreakData;
struct CurrentLevel;

// Takes the player into the next level: describes it, pays for it and changes the scene. A service of the menu.
class LevelStarter : public Object
{
public:
    LevelStarter(CurrentLevel& level, UserWallet& wallet, const PlayerLevels& playerLevels, AreaLogic& areaLogic,
        const AreasCollection& areas, const EventDefList& eventDefs, SeagullGiftData& giftData,
        WinStreakData& winStreak, IStorageApi& storage, IBankApi& bank, NetworkCaller& caller,
        AnalyticsManager& analytics, LoadingPanel& loading, VelmoraScenes& scenes, Topic<DoneLoadGame>& doneLoadGame);

    // Ends when the board stands. The caller has checked for a heart, and is told when the overlay covers the menu.
    Task<> Start(std::vector<std::string> boosters, std::function<void()> whenCovered);

private:
    void DescribeLevel();
    void SetBackground();
    void SetSelectedBoosters(const std::vector<std::string>& boosters);
    void SetSeagullGifts();
    void SetWinStreak();
    void ConsumeBoostersAndHeart(const std::vector<std::string>& boosters);

    CurrentLevel& _level;
    UserWallet& _wallet;
    const PlayerLevels& _playerLevels;
    AreaLogic& _areaLogic;
    const AreasCollection& _areas;
    const EventDefList& _eventDefs;
    SeagullGiftData& _giftData;
    WinStreakData& _winStreak;
    IStorageApi& _storage;
    IBankApi& _bank;
    NetworkCaller& _caller;
    AnalyticsManager& _analytics;
    LoadingPanel& _loading;
    VelmoraScenes& _scenes;
    Topic<DoneLoadGame>& _doneLoadGame;
};
