#pragma once
#include "Engine/Services/Topic.h"
#include "Framework/Network/RequestStamp.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Sync/IStorageApi.h"

class IGameServerConnection;
struct GetOnlineObjectDTO;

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

    // Whether a write was refused because another device has written since the Version on which it is based.
    static bool IsOutdated(const Response& write);
    Task<Response> TakeServersCopy(StorageObject& document);  // in place of this device's, though that is no older

private:
    void Show(const ResponseOf<GetOnlineObjectDTO>& answer, StorageObject& document);

    IGameServerConnection& _connection;
    Topic<DoneWalletUpdate>& _doneWalletUpdate;
};
