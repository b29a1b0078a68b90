#pragma once
#include "Engine/Services/Service.h"
#include "Framework/ABTest/IABTestApi.h"

class IGameServerConnection;
class UserABTestList;

// It throws the server's errors.
class ABTestApi : public IABTestApi
{
public:
    Task<Response> RemoveUserFromAllTests() override;

private:
    Service<IGameServerConnection> _connection;
    Service<UserABTestList> _abTestList;
};
