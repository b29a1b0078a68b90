#include "Gameplay/UI/LevelsCollection.h"

Core::LevelData LevelsCollection::Get(Assets& assets, const Loaders& loaders, int index)
{
    if (index < 0 || index >= int(loaders.size()))
        throw std::out_of_range("the list of levels has no number " + std::to_string(index + 1));
    const AddressableLoader& loader = loaders[size_t(index)];
    const auto asset = loader.GetAsset<Core::LevelData>(assets);
    if (!asset) throw std::runtime_error("the level has no address");
    Core::LevelData level = *asset;
    level.Name = loader.Name();
    return level;
}

void LevelsCollection::Fields(FieldList& f)
{
    f("TutorialsLoader", _tutorialsLoader)("levelsLoader", _levelsLoader)("ChampLevelsLoader", _champLevelsLoader);
}
