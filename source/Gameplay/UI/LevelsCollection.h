#pragma once
#include "Board/Level/LevelData.h"
#include "Framework/Utility/AddressableLoader.h"

// The levels in their order, each loaded when it is opened.
class LevelsCollection
{
public:
    // Each gives a copy to play with, since in play its moves change.
    Core::LevelData GetTutorialLevel(Assets& assets, int i) const { return Get(assets, _tutorialsLoader, i); }
    Core::LevelData GetLevel(Assets& assets, int i) const { return Get(assets, _levelsLoader, i); }
    Core::LevelData GetChampLevel(Assets& assets, int i) const { return Get(assets, _champLevelsLoader, i); }
    int TutorialLevelCount() const { return int(_tutorialsLoader.size()); }
    int LevelCount() const { return int(_levelsLoader.size()); }
    int ChampLevelCount() const { return int(_champLevelsLoader.size()); }

    void Fields(FieldList& f);

private:
    using Loaders = std::vector<AddressableLoader>;
    static Core::LevelData Get(Assets& assets, const Loaders& loaders, int index);

    Loaders _tutorialsLoader, _levelsLoader, _champLevelsLoader;
};
