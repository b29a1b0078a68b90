#pragma once
#include "Framework/Cache/ObjectCache.h"
#include "Framework/Utility/GameUpdate.h"

class OnlineStorageObject;

// Moves the plain JSON files that early versions kept in "data-cache" into the encrypted cache. Throws when one cannot
// be moved, and goes on from there the next time.
class GameUpdate1 : public GameUpdate
{
public:
    GameUpdate1(
        PlayerPrefsPro& preferences, Files& files, ObjectCache& cache, std::vector<OnlineStorageObject*> allObjects);

    int UpdateNo() const override { return 1; }

private:
    void ExecuteUpdateInternal() override;
    void UpdateStorageObject(const std::string& typeName);

    Files& _files;
    ObjectCache& _cache;
    std::vector<OnlineStorageObject*> _allObjects;
    Path _oldDataPath;
};
