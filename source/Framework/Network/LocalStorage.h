#pragma once
#include "Engine/Data/Files.h"
#include "Framework/Sync/IStorageApi.h"
#include "Framework/Sync/IStorageSync.h"

// Keeps the player's documents on this device only: one file each, whole or not at all.
class LocalStorage : public Object, public IStorageApi, public IStorageSync
{
public:
    explicit LocalStorage(Files& files) : _files(files) {}

    bool Load(OnlineStorageObject& object);  // false: there is none yet, or none that can be read
    void Write(OnlineStorageObject& object);

    Task<Response> Set(StorageObject& document, bool send) override;
    Task<Response> Get(StorageObject& document) override { return Get(static_cast<OnlineStorageObject&>(document)); }
    Task<Response> Get(OnlineStorageObject& object) override;
    Task<Response> OnlineGet(OnlineStorageObject& object) override { return Get(object); }
    Task<> Save(OnlineStorageObject& object) override;
    Task<Response> DevSet(DefinitionObject&, std::string) override { co_return Response::OfflineError(); }
    Task<Response> DevGet(DefinitionObject&) override { co_return Response::OfflineError(); }

private:
    Path FileOf(const OnlineStorageObject& object) const;
    Files& _files;
};
