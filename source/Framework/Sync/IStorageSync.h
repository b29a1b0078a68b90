#pragma once
#include "Framework/Network/Response.h"
#include "Framework/Storage/OnlineStorageObject.h"

// Fills the objects that are mirrored from the server, in place, and sets their State.
class IStorageSync
{
public:
    virtual ~IStorageSync() = default;

    virtual Task<Response> Get(OnlineStorageObject& object) = 0;        // from the device, where the build keeps a copy
    virtual Task<Response> OnlineGet(OnlineStorageObject& object) = 0;  // always from the server
    virtual Task<> Save(OnlineStorageObject& object) = 0;               // the copy on the device, if there is one

    // For an editor of definitions; the game refuses both.
    virtual Task<Response> DevSet(DefinitionObject& definition, std::string auth) = 0;
    virtual Task<Response> DevGet(DefinitionObject& definition) = 0;
};
