#pragma once
#include "Engine/Services/Topic.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/IRecordApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Time/IOnlineTime.h"

class BankDef;
class LocalStorage;

// The wallet on this device. Each change is on disk, whole, before the call returns: however the game ends, what was
// earned counts once.
class LocalBank : public Object, public IBankApi, public IRecordApi
{
public:
    LocalBank(UserWallet& wallet, const BankDef& def, LocalStorage& storage, const IOnlineTime& time,
        Topic<DoneWalletUpdate>& done)
        : _wallet(wallet), _def(def), _storage(storage), _onlineTime(time), _doneWalletUpdate(done)
    {}

    Task<Response> Source(BankItemsDTO items, bool send = true) override;
    Task<Response> Sink(BankItemsDTO items) override;
    Task<Response> AddRecord(BankItemsDTO records) override;
    Task<Response> ResetProgress() override;

    // Chests are rolled by the server.
    Task<ResponseOf<std::string>> BundleSource(BundleSourceDTO) override { co_return Response::OfflineError(); }
    Task<Response> BundleOpen(std::string) override { co_return Response::OfflineError(); }
    Task<Response> BundleForceOpen(std::string) override { co_return Response::OfflineError(); }
    Task<Response> BundleActivate(std::string) override { co_return Response::OfflineError(); }
    Task<Response> BundleReduceUnlockTime(ReduceTimeDTO) override { co_return Response::OfflineError(); }

private:
    void Add(const BankItem& item);
    void AddInfinite(const BankItem& item);
    Response Finish();

    UserWallet& _wallet;
    const BankDef& _def;
    LocalStorage& _storage;
    const IOnlineTime& _onlineTime;
    Topic<DoneWalletUpdate>& _doneWalletUpdate;
};
