#pragma once
#include "Engine/Services/Service.h"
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
    Task<Response> AddRecord(BankItemsDTO records) override;

private:
    std::string SaveKey() const override { return "PendingRequests_Records"; }
    Task<Response> SendRequestToServer(PendingOfflineRequest request) override;

    Service<RecordApi> _online;
    Service<OfflineBank> _offlineBank;
    Service<OfflineEvents> _offlineEvents;
    Service<UserWallet> _userWallet;
};
