#pragma once
#include "Board/Level/LevelDifficulty.h"
#include "Framework/SDictionary.h"

class Assets;
using Core::LevelDifficulty;

// What winning a level of some difficulty is worth.
struct DifficultyPrize
{
    int Coin = 0, RewardFactor = 0;
    void Fields(auto& f) { f("Coin", Coin)("RewardFactor", RewardFactor); }
};

// What the menu knows of the levels without opening them.
class LevelsData
{
public:
    struct LevelMetaData
    {
        bool BonusLevel = false;
        LevelDifficulty Difficulty{};
        void Fields(auto& f) { f("BonusLevel", BonusLevel)("Difficulty", Difficulty); }
    };

    SDictionary<LevelDifficulty, DifficultyPrize> DifficultyPrizes;
    std::vector<LevelMetaData> LevelsMetaData;  // by level, from the levels' own files
    int TutorialLevelCount = 0;

    static LevelsData Read(Assets& assets);

    int LevelCount() const { return int(LevelsMetaData.size()); }
    bool IsBonusLevel(int level) const { return Has(level) && LevelsMetaData[size_t(level)].BonusLevel; }
    LevelDifficulty GetDifficulty(int level) const
    {
        return Has(level) ? LevelsMetaData[size_t(level)].Difficulty : LevelDifficulty::Easy;
    }
    DifficultyPrize GetDifficultyPrize(LevelDifficulty difficulty) const
    {
        return DifficultyPrizes.Or(difficulty, {.Coin = 10, .RewardFactor = 1});
    }

    void Fields(auto& f) { f("DifficultyPrizes", DifficultyPrizes)("TutorialLevelCount", TutorialLevelCount); }

private:
    bool Has(int level) const { return level >= 0 && level < LevelCount(); }
};
