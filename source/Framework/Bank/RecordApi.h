#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Bank/IRecordApi.h"
#include "Framework/Network/RequestStamp.h"
#include "Framework/Storage/StorageTopics.h"

class BankApi;
class IGameServerConnection;
class UserWallet;

// Reports records to the server. The wallet shows them once it has answered, and is read again. It throws the server's
// errors.
class RecordApi : public Object, public IRecordApi
{
public:
    Task<Response> AddRecord(BankItemsDTO records) override;

    // Of a queued request, which the server carries out once for each id.
    Task<Response> SendRecord(BankItemsDTO records, RequestStamp stamp);

private:
    Task<Response> Call(const BankItemsDTO& records, RequestStamp stamp);

    Service<IGameServerConnection> _connection;
    Service<BankApi> _bank;
    Service<UserWallet> _userWallet;
    Service<Topic<NeedWalletUpdate>> _needWalletUpdate;
    Service<Topic<DoneWalletUpdate>> _doneWalletUpdate;
};
