#pragma once
#include "Engine/Data/Files.h"
#include "Framework/Network/IStorageApi.h"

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

private:
    Path FileOf(const OnlineStorageObject& object) const;
    Files& _files;
};
