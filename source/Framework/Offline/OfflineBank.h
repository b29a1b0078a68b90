#pragma once
#include "Engine/Services/Service.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Offline/OfflineApi.h"
#include "Framework/Time/IOnlineTime.h"

class BankApi;
class BankDef;
class MyProfile;
class UserWallet;

// Changes the wallet at once and tells the server later. A change that the rules refuse is neither made nor queued.
class OfflineBank : public OfflineApi, public IBankApi
{
public:
    Task<Response> Source(BankItemsDTO items, bool send = true) override;
    Task<Response> Sink(BankItemsDTO items, bool send = true) override;
    Task<Response> Exchange(BankItemsDTO price, BankItemsDTO goods, CallRepeater repeater = {}) override;
    Task<Response> ResetProgress() override;  // only with the server

    // Only the server can roll a bundle's contents, so these throw.
    Task<ResponseOf<std::string>> BundleSource(BundleSourceDTO) override { FailForBundles(); }
    Task<Response> BundleOpen(std::string) override { FailForBundles(); }
    Task<Response> BundleForceOpen(std::string) override { FailForBundles(); }
    Task<Response> BundleActivate(std::string) override { FailForBundles(); }
    Task<Response> BundleReduceUnlockTime(ReduceTimeDTO) override { FailForBundles(); }

    // For the other queues, whose own requests make the server do the same.
    void SourceNoSend(const BankItemsDTO& items);
    Response SinkNoSend(const BankItemsDTO& items);

    void RefillCollectibles();  // of the player's own profile, from the wallet

private:
    [[noreturn]] static void FailForBundles();
    std::string SaveKey() const override { return "PendingRequests"; }
    Task<Response> SendRequestToServer(PendingOfflineRequest request) override;
    Task<Response> ExchangeNow(BankItemsDTO price, BankItemsDTO goods);
    void RefillWhatIsDue();
    void AddToWallet(const BankItemsDTO& items);
    Response TakeFromWallet(const BankItemsDTO& items);
    void AnnounceChange();

    Service<const BankDef> _def;
    Service<UserWallet> _userWallet;
    Service<BankApi> _online;
    Service<MyProfile> _userProfile;
    Service<Topic<DoneWalletUpdate>> _doneWalletUpdate;
    Service<Topic<DoneUserUpdate>> _doneUserUpdate;
    Service<const IOnlineTime> _onlineTime;
};
