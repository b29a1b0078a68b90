#pragma once
#include "Engine/Services/Service.h"
#include "Gameplay/UI/LevelEnd/WinRecord.h"

class AreaLogic;
class AreasCollection;
class LevelTournamentDef;
class MadnessLogic;
class ProgressionDataManager;
class ZestlePassDef;
struct CurrentLevel;
struct IOnlineTime;

// Asks the game what the level that has just been won counts for, before the win has changed anything.
class WinFactsFinder
{
public:
    WinFacts Find(DifficultyPrize prize) const;  // all but the streak

private:
    WinFacts::Kind KindOfLevel() const;
    bool UnlocksMergePrize() const;

    Service<const CurrentLevel> _level;
    Service<const LevelsData> _levels;
    Service<UserWallet> _wallet;
    Service<const IOnlineTime> _time;
    Service<const LevelTournamentDef> _tournament;
    Service<const ZestlePassDef> _pass;
    Service<MadnessLogic> _madness;
    Service<const ProgressionDataManager> _progression;
    Service<const AreasCollection> _areas;
    Service<const AreaLogic> _areaLogic;
};
