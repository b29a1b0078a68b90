#include "Framework/Cache/GameUpdate1.h"
#include "Engine/Base/Format.h"
#include "Engine/Base/Log.h"
#include "Framework/Storage/OnlineStorageObject.h"

GameUpdate1::GameUpdate1(
    PlayerPrefsPro& preferences, Files& files, ObjectCache& cache, std::vector<OnlineStorageObject*> allObjects)
    : GameUpdate(preferences), _files(files), _cache(cache), _allObjects(std::move(allObjects)),
      _oldDataPath(files.Data() / "data-cache")
{}

void GameUpdate1::ExecuteUpdateInternal()
{
    if (!std::filesystem::exists(_oldDataPath)) return;
    for (const OnlineStorageObject* object : _allObjects) UpdateStorageObject(ShortTypeName(typeid(*object)));
    try
    {
        _files.Delete(_oldDataPath);
    }
    catch (const std::exception& error)  // what is left there is of no use: the game starts all the same
    {
        Log::Error("Internal Update Error: {0}", error.what());
    }
}

void GameUpdate1::UpdateStorageObject(const std::string& typeName)
{
    try
    {
        std::optional<Bytes> text = _files.Read(_oldDataPath / (typeName + ".json"));
        if (!text) return;
        const ObjectCache::File file{typeName, std::move(*text)};
        if (!std::filesystem::exists(_cache.GetFilePath(typeName))) _cache.SaveFiles({&file, 1});
    }
    catch (const std::exception& error)
    {
        throw std::runtime_error(Format("Failed to Update object: {0} {1}", typeName, error.what()));
    }
}
