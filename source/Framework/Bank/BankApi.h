#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Network/NetworkSettings.h"
#include "Framework/Network/UnansweredCalls.h"
#include "Framework/Storage/StorageTopics.h"

class BankDef;
class IGameServerConnection;
class UserWallet;
struct IOnlineTime;

// The bank on the server, one call after the other. The wallet shows each change from the start: else whatever is
// tapped before the answer would go by amounts that are no longer true, and a prize could be claimed twice. Then it is
// read again. An offline-first build has made the change before. It throws the server's errors.
class BankApi : public Object, public IBankApi
{
public:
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
    Task<Response> Exchange(BankItemsDTO price, BankItemsDTO goods, CallRepeater repeater = {}) override;
    Task<Response> ResetProgress() override;

    // Of queued requests, which the server carries out once for each id.
    Task<Response> SendSource(BankItemsDTO items, RequestStamp stamp);
    Task<Response> SendSink(BankItemsDTO items, RequestStamp stamp);

    enum class Direction { Source, Sink };
    // Shows what a call will change while it is under way, and for good when it succeeds.
    Task<Response> Expect(Direction direction, std::vector<BankItem> items, Task<Response> call);

private:
    Task<Response> CallForBundle(std::string procedure, std::string payload);
    Task<Response> Change(Direction direction, BankItemsDTO items);
    UnansweredCallPtr Ask(Direction direction, const BankItemsDTO& items, CallCondition condition = {});
    void Show(Direction direction, std::vector<BankItem> items);
    void ShowDone(Direction direction, const std::vector<BankItem>& items);
    void ReadWallet();

    Service<IGameServerConnection> _connection;
    Service<Topic<NeedWalletUpdate>> _needWalletUpdate;
    Service<Topic<DoneWalletUpdate>> _doneWalletUpdate;
    Service<UserWallet> _userWallet;
    Service<const BankDef> _def;
    Service<const IOnlineTime> _onlineTime;
    Service<const IsOffline> _isOffline;
};
