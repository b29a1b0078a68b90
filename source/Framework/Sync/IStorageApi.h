#pragma once
#include "Framework/Network/Response.h"
#include "Framework/Storage/OnlineStorageObject.h"

// Writes the player's documents: whoever has changed one says so here, mostly without waiting.
class IStorageApi
{
public:
    virtual ~IStorageApi() = default;

    // Without "send" the change stays on the device until the next one is sent, or the next start.
    virtual Task<Response> Set(StorageObject& document, bool send) = 0;
    virtual Task<Response> Get(StorageObject& document) = 0;
};
