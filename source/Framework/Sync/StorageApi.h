#pragma once
#include "Engine/Services/Service.h"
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
// second is refused too. What is changed from then on is based on the new copy.
class StorageApi : public Object, public IStorageApi
{
public:
    Task<Response> Set(StorageObject& document, bool send) override;
    Task<Response> Get(StorageObject& document) override;

    // Of a queued request, which the server carries out once for each id.
    Task<Response> Write(StorageObject& document, RequestStamp stamp);

    // Whether a write was refused because another device has written since the Version on which it is based.
    static bool IsOutdated(const Response& write);
    // In place of this device's, though that is no older. Its changes that wait for the server are then to be dropped.
    Task<Response> TakeServersCopy(StorageObject& document, std::function<void()> dropChanges);

private:
    using Answer = ResponseOf<GetOnlineObjectDTO>;

    Task<Response> Finish(Task<Answer> write, StorageObject& document);
    Task<Response> Take(Task<Answer> write, StorageObject& document);

    Service<IGameServerConnection> _connection;
    Service<Topic<DoneWalletUpdate>> _doneWalletUpdate;
    std::map<std::string, std::string> _basedOn;  // the last write of each document
};
