#pragma once
#include "Framework/Bank/IRecordApi.h"
#include "Framework/Offline/OfflineApi.h"

class OfflineBank;
class OfflineEvents;
class RecordApi;
class UserWallet;

// Adds what was earned to the wallet and to the joined events at once, and tells the server later.
class OfflineRecord : public OfflineApi, public IRecordApi
{
public:
    OfflineRecord(RecordApi& online, OfflineBank& offlineBank, OfflineEvents& offlineEvents, UserWallet& userWallet)
        : _online(online), _offlineBank(offlineBank), _offlineEvents(offlineEvents), _userWallet(userWallet)
    {}

    Task<Response> AddRecord(BankItemsDTO records) override;

private:
    std::string SaveKey() const override { return "PendingRequests_Records"; }
    Task<Response> SendRequestToServer(PendingOfflineRequest request) override;

    RecordApi& _online;
    OfflineBank& _offlineBank;
    OfflineEvents& _offlineEvents;
    UserWallet& _userWallet;
};
