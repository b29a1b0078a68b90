#pragma once
#include "Engine/Services/Topic.h"
#include "Framework/Network/RequestStamp.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Sync/IStorageApi.h"
#include <map>

class IGameServerConnection;
struct GetOnlineObjectDTO;

// Writes and reads the player's documents on the server. A write throws the server's errors; a read answers them.
//
// Of one document one write is under way, and one waits for it and takes along whatever follows. When the server
// refuses the first, since another device has written meanwhile, its copy takes the place of this device's, and the
// second is refused too.
class StorageApi : public Object, public IStorageApi
{
public:
    StorageApi(IGameServerConnection& connection, Topic<DoneWalletUpdate>& doneWalletUpdate)
        : _connection(connection), _doneWalletUpdate(doneWalletUpdate)
    {}

    Task<Response> Set(StorageObject& document, bool send) override;
    Task<Response> Get(StorageObject& document) override;

    // The latest write of a document in an online build; none once it has ended.
    struct LastWrite
    {
        RequestStamp Stamp;
        std::string BasedOn, Payload;
        bool IsWaiting = false;  // for the one before it
        bool IsRefused = false;  // changes are lost until the server's copy is here: a later start must not make them
        Task<Response> Call;
    };
    const LastWrite* FindWrite(const std::string& documentId) const;

    // Of a queued request, which the server carries out once for each id.
    Task<Response> Write(StorageObject& document, RequestStamp stamp);

    // Whether a write was refused because another device has written since the Version on which it is based.
    static bool IsOutdated(const Response& write);
    Task<Response> TakeServersCopy(StorageObject& document);  // in place of this device's, though that is no older

private:
    Task<Response> WriteAfter(Task<Response> earlier, StorageObject& document);
    Task<Response> Send(StorageObject& document, std::string payload, RequestStamp stamp);
    void Show(const ResponseOf<GetOnlineObjectDTO>& answer, StorageObject& document);

    IGameServerConnection& _connection;
    Topic<DoneWalletUpdate>& _doneWalletUpdate;
    std::map<std::string, LastWrite> _lastWrites;  // by the documents' ids
};
