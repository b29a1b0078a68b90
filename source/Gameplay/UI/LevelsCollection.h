#pragma once
#include "Common/Level/LevelsData.h"
#include "Framework/Utility/AddressableLoader.h"
#include "Gameplay/Core/Level/LevelData.h"

// The levels in their order, each loaded when it is opened.
class LevelsCollection
{
public:
    using Found = std::shared_ptr<const Core::LevelData>;  // none when no address is authored

    Found GetTutorialLevel(Assets& assets, int index) const { return Get(assets, _tutorialsLoader, index); }
    Found GetLevel(Assets& assets, int index) const { return Get(assets, _levelsLoader, index); }
    Found GetChampLevel(Assets& assets, int index) const { return Get(assets, _champLevelsLoader, index); }
    int TutorialLevelCount() const { return int(_tutorialsLoader.size()); }
    int LevelCount() const { return int(_levelsLoader.size()); }
    int ChampLevelCount() const { return int(_champLevelsLoader.size()); }

    DifficultyPrize GetDifficultyPrize(LevelDifficulty difficulty) const;  // 10 coins where none is authored
    void SetDifficultyPrizes(SDictionary<LevelDifficulty, DifficultyPrize> prizes)
    {
        _difficultyPrizes = std::move(prizes);
    }
    void Fields(FieldList& f);

private:
    using Loaders = std::vector<AddressableLoader>;
    static Found Get(Assets& assets, const Loaders& loaders, int index);

    SDictionary<LevelDifficulty, DifficultyPrize> _difficultyPrizes;
    Loaders _tutorialsLoader, _levelsLoader, _champLevelsLoader;
};
