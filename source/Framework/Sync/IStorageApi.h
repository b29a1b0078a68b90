#pragma once
#include "Framework/Network/Response.h"
#include "Framework/Storage/OnlineStorageObject.h"

// Writes the player's documents: whoever has changed one says so here, mostly without waiting.
class IStorageApi
{
public:
    virtual ~IStorageApi() = default;

    virtual Task<Response> Set(StorageObject& document, bool send) = 0;  // without "send" it stays on the device
    virtual Task<Response> Get(StorageObject& document) = 0;
};
