#pragma once
#include "Engine/Tasks/Task.h"
#include "Framework/Network/Response.h"

class IABTestApi
{
public:
    virtual ~IABTestApi() = default;
    virtual Task<Response> RemoveUserFromAllTests() = 0;  // here at once, whatever the server answers
};
