#pragma once
#include "Framework/ABTest/IABTestApi.h"

class IGameServerConnection;
class UserABTestList;

// It throws the server's errors.
class ABTestApi : public IABTestApi
{
public:
    ABTestApi(IGameServerConnection& connection, UserABTestList& abTestList)
        : _connection(connection), _abTestList(abTestList)
    {}

    Task<Response> RemoveUserFromAllTests() override;

private:
    IGameServerConnection& _connection;
    UserABTestList& _abTestList;
};
