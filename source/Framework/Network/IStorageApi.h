#pragma once
#include "Framework/Network/Response.h"
#include "Framework/Storage/OnlineStorageObject.h"

// Writes the player's documents: whoever has changed one says so here, mostly without waiting.
class IStorageApi
{
public:
    virtual ~IStorageApi() = default;
    virtual Task<Response> Set(StorageObject& document, bool send) = 0;
    virtual Task<Response> Get(StorageObject& document) = 0;
};

// Reads everything that is mirrored from the server, and keeps it.
class IStorageSync
{
public:
    virtual ~IStorageSync() = default;
    virtual Task<Response> Get(OnlineStorageObject& object) = 0;
    virtual Task<Response> OnlineGet(OnlineStorageObject& object) = 0;
    virtual Task<> Save(OnlineStorageObject& object) = 0;
};
