#pragma once
#include "Engine/Services/Topic.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Network/NetworkSettings.h"
#include "Framework/Network/RequestStamp.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Utility/ExclusiveBlock.h"

class IGameServerConnection;
class UserWallet;

// The bank on the server, one call after the other. After a success it shows the change that is to be expected in the
// wallet and has the wallet read again; an offline-first build has made the change before. It throws the server's
// errors.
class BankApi : public Object, public IBankApi
{
public:
    BankApi(IGameServerConnection& connection, Topic<NeedWalletUpdate>& needWalletUpdate,
        Topic<DoneWalletUpdate>& doneWalletUpdate, UserWallet& userWallet, const IsOffline& isOffline);

    Task<ResponseOf<std::string>> BundleSource(BundleSourceDTO dto) override;
    Task<Response> BundleOpen(std::string id) override { return CallForBundle("bundles_open", std::move(id)); }
    Task<Response> BundleForceOpen(std::string id) override
    {
        return CallForBundle("bundles_force_open", std::move(id));
    }
    Task<Response> BundleActivate(std::string id) override { return CallForBundle("bundles_activate", std::move(id)); }
    Task<Response> BundleReduceUnlockTime(ReduceTimeDTO dto) override;

    Task<Response> Source(BankItemsDTO items, bool send = true) override;
    Task<Response> Sink(BankItemsDTO items, bool send = true) override;
    Task<Response> Exchange(BankItemsDTO price, BankItemsDTO goods) override;
    Task<Response> ResetProgress() override;

    // Of queued requests, which the server carries out once for each id.
    Task<Response> SendSource(BankItemsDTO items, RequestStamp stamp);
    Task<Response> SendSink(BankItemsDTO items, RequestStamp stamp);

private:
    enum class Direction { Source, Sink };

    Task<Response> CallForBundle(std::string procedure, std::string payload);
    static const char* ProcedureOf(Direction direction);
    RequestStamp Keep(Direction direction, const BankItemsDTO& items, CallCondition condition = {});
    Task<Response> Send(Direction direction, BankItemsDTO items);
    Task<Response> CallForItems(Direction direction, BankItemsDTO items, RequestStamp stamp);
    Task<Response> ShowDone(Direction direction, BankItemsDTO items);
    void CheckWallet(const Response& response, const BankItemsDTO& items = {}, Direction direction = Direction::Source);

    IGameServerConnection& _connection;
    Topic<NeedWalletUpdate>& _needWalletUpdate;
    Topic<DoneWalletUpdate>& _doneWalletUpdate;
    UserWallet& _userWallet;
    IsOffline _isOffline;
    ExclusiveBlock _requestBlock{false};
};
