#include "Framework/Bank/RecordApi.h"
#include "Framework/Bank/BankApi.h"
#include "Framework/Bank/WalletRules.h"
#include "Framework/Network/IGameServerConnection.h"

// The menu opens soon after a win, and must not offer the same level again until the wallet has been read.
Task<Response> RecordApi::AddRecord(BankItemsDTO records)
{
    Response response = co_await Call(records, {});
    if (!response.IsSuccessful()) co_return response;
    WalletRules::CountOnlyNextLevel(*_userWallet, records);
    WalletRules::ResetCrownsFor(*_userWallet, records.Items);
    co_await _bank->Source(std::move(records), false);
    co_return response;
}

Task<Response> RecordApi::SendRecord(BankItemsDTO records, RequestStamp stamp)
{
    Response response = co_await Call(records, std::move(stamp));
    if (!response.IsSuccessful()) co_return response;
    _doneWalletUpdate->Publish();
    _needWalletUpdate->Publish();
    co_return response;
}

Task<Response> RecordApi::Call(const BankItemsDTO& records, RequestStamp stamp)
{
    return _connection->Rpc("records_add", records, {.Stamp = std::move(stamp), .Mode = CallMode::WithThePlayer});
}
