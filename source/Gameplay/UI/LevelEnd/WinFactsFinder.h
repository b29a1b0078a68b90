#pragma once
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
    WinFactsFinder(const CurrentLevel& level, const LevelsData& levels, UserWallet& wallet, const IOnlineTime& time,
        const LevelTournamentDef& tournament, const ZestlePassDef& pass, MadnessLogic& madness,
        const ProgressionDataManager& progression, const AreasCollection& areas, const AreaLogic& areaLogic);

    WinFacts Find(DifficultyPrize prize) const;  // all but the streak

private:
    WinFacts::Kind KindOfLevel() const;
    bool UnlocksMergePrize() const;

    const CurrentLevel& _level;
    const LevelsData& _levels;
    UserWallet& _wallet;
    const IOnlineTime& _time;
    const LevelTournamentDef& _tournament;
    const ZestlePassDef& _pass;
    MadnessLogic& _madness;
    const ProgressionDataManager& _progression;
    const AreasCollection& _areas;
    const AreaLogic& _areaLogic;
};
