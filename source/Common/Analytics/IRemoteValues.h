#pragma once
#include "Engine/Data/Json.h"
#include "Engine/Tasks/Task.h"

// The outside service that holds values which the operators change without a new build.
class IRemoteValues
{
public:
    virtual Task<std::optional<Json>> Fetch() = 0;  // by key, never from a cache; none when it failed

protected:
    ~IRemoteValues() = default;
};
