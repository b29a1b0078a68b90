#include "Framework/Bank/RecordApi.h"
#include "Framework/Network/IGameServerConnection.h"

Task<Response> RecordApi::SendRecord(BankItemsDTO records, std::string requestId)
{
    Response response = co_await _connection.Rpc("records_add", records, {.RequestId = std::move(requestId)});
    if (!response.IsSuccessful()) co_return response;
    _doneWalletUpdate.Publish();
    _needWalletUpdate.Publish();
    co_return response;
}
