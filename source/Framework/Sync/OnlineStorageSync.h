#pragma once
#include "Engine/Services/Service.h"
#include "Framework/Sync/IStorageSync.h"

class IGameServerConnection;

// Reads storage objects from the server and keeps nothing. The server's errors are answered, not thrown.
class OnlineStorageSync : public Object, public IStorageSync
{
public:
    Task<Response> Get(OnlineStorageObject& object) override;
    Task<Response> OnlineGet(OnlineStorageObject& object) override { return Get(object); }
    Task<> Save(OnlineStorageObject&) override { return {}; }
    Task<Response> DevSet(DefinitionObject&, std::string) override { return Refuse("DevSet method is not available"); }
    Task<Response> DevGet(DefinitionObject&) override { return Refuse("DevGet method is not available"); }

private:
    Task<Response> Refuse(const char* why);

    Service<IGameServerConnection> _connection;
};
