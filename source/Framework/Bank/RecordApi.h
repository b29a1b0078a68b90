#pragma once
#include "Engine/Services/Topic.h"
#include "Framework/Bank/IRecordApi.h"
#include "Framework/Network/RequestStamp.h"
#include "Framework/Storage/StorageTopics.h"

class IGameServerConnection;

// Reports records to the server, and has the wallet read again. It throws the server's errors.
class RecordApi : public Object, public IRecordApi
{
public:
    RecordApi(IGameServerConnection& connection, Topic<NeedWalletUpdate>& needWalletUpdate,
        Topic<DoneWalletUpdate>& doneWalletUpdate)
        : _connection(connection), _needWalletUpdate(needWalletUpdate), _doneWalletUpdate(doneWalletUpdate)
    {}

    Task<Response> AddRecord(BankItemsDTO records) override { return SendRecord(std::move(records), {}); }

    // Of a queued request, which the server carries out once for each id.
    Task<Response> SendRecord(BankItemsDTO records, RequestStamp stamp);

private:
    IGameServerConnection& _connection;
    Topic<NeedWalletUpdate>& _needWalletUpdate;
    Topic<DoneWalletUpdate>& _doneWalletUpdate;
};
