#include "Framework/Bank/RecordApi.h"
#include "Framework/Network/IGameServerConnection.h"

Task<Response> RecordApi::SendRecord(BankItemsDTO records, RequestStamp stamp)
{
    Response response =
        co_await _connection.Rpc("records_add", records, {.Stamp = std::move(stamp), .MustArrive = true});
    if (!response.IsSuccessful()) co_return response;
    _doneWalletUpdate.Publish();
    _needWalletUpdate.Publish();
    co_return response;
}
