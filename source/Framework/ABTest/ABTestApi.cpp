#include "Framework/ABTest/ABTestApi.h"
#include "Framework/ABTest/ABTests.h"
#include "Framework/Network/IGameServerConnection.h"

Task<Response> ABTestApi::RemoveUserFromAllTests()
{
    _abTestList->Clear();
    return _connection->Rpc("ab_test_delete_all");
}
