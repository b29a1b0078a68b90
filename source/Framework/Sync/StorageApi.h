#pragma once
#include "Engine/Services/Topic.h"
#include "Framework/Network/RequestStamp.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Sync/IStorageApi.h"

class IGameServerConnection;

// Writes and reads the player's documents on the server. A write throws the server's errors; a read answers them.
class StorageApi : public Object, public IStorageApi
{
public:
    StorageApi(IGameServerConnection& connection, Topic<DoneWalletUpdate>& doneWalletUpdate)
        : _connection(connection), _doneWalletUpdate(doneWalletUpdate)
    {}

    Task<Response> Set(StorageObject& document, bool send) override;
    Task<Response> Get(StorageObject& document) override;

    // Of a queued request, which the server carries out once for each id.
    Task<Response> Write(StorageObject& document, RequestStamp stamp);

private:
    IGameServerConnection& _connection;
    Topic<DoneWalletUpdate>& _doneWalletUpdate;
};
