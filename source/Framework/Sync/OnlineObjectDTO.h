#pragma once
#include "Engine/Data/Fields.h"
#include "Engine/Data/OrderedMap.h"
#include "Framework/Storage/OnlineStorageObject.h"

// What the server answers to a read or a write of a storage object.
struct GetOnlineObjectDTO
{
    OrderedMap<std::string, Json> AdditionalData;  // every member but the version
    std::optional<std::string> Version;

    void Fields(FieldList& f) { f("Version", Version).Rest(AdditionalData); }
};

// The payload of a write.
struct SetOnlineObjectDTO
{
    const StorageObject* Value = nullptr;
    std::optional<std::string> Version, Auth;

    void Fields(FieldList& f) { f("Value", Value)("Version", Version)("Auth", Auth); }
};
