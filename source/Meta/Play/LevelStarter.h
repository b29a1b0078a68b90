#pragma once
#include "Common/ShellMessages.h"
#include "Engine/Services/Service.h"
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
    // Ends when the board stands. The caller has checked for a heart, and is told when the overlay covers the menu.
    Task<> Start(std::vector<std::string> boosters, std::function<void()> whenCovered);

private:
    void DescribeLevel();
    void SetBackground();
    void SetSelectedBoosters(const std::vector<std::string>& boosters);
    void SetSeagullGifts();
    void SetWinStreak();
    void ConsumeBoostersAndHeart(const std::vector<std::string>& boosters);

    Service<CurrentLevel> _level;
    Service<UserWallet> _wallet;
    Service<const PlayerLevels> _playerLevels;
    Service<AreaLogic> _areaLogic;
    Service<const AreasCollection> _areas;
    Service<const EventDefList> _eventDefs;
    Service<SeagullGiftData> _giftData;
    Service<WinStreakData> _winStreak;
    Service<IStorageApi> _storage;
    Service<IBankApi> _bank;
    Service<NetworkCaller> _caller;
    Service<AnalyticsManager> _analytics;
    Service<LoadingPanel> _loading;
    Service<VelmoraScenes> _scenes;
    Service<Topic<DoneLoadGame>> _doneLoadGame;
};
