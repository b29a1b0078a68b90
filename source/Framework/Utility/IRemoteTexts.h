#pragma once
#include "Engine/Tasks/Task.h"
#include <optional>
#include <string>

// The texts by which the server configures features of a running game.
struct IRemoteTexts
{
    virtual Task<std::optional<std::string>> GetConfig(std::string configId) = 0;  // none when offline or unknown

protected:
    ~IRemoteTexts() = default;
};
