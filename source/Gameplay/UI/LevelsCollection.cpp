#include "Gameplay/UI/LevelsCollection.h"

DifficultyPrize LevelsCollection::GetDifficultyPrize(LevelDifficulty difficulty) const
{
    auto prize = _difficultyPrizes.find(difficulty);
    return prize == _difficultyPrizes.end() ? DifficultyPrize{10, 1} : prize->second;
}

LevelsCollection::Found LevelsCollection::Get(Assets& assets, const Loaders& loaders, int index)
{
    if (index < 0 || index >= int(loaders.size()))
        throw std::out_of_range("there is no level " + std::to_string(index));
    return loaders[size_t(index)].GetAsset<Core::LevelData>(assets);
}

void LevelsCollection::Fields(FieldList& f)
{
    f("TutorialsLoader", _tutorialsLoader)("levelsLoader", _levelsLoader)("ChampLevelsLoader", _champLevelsLoader);
}
