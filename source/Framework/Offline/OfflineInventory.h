#pragma once
#include "Engine/Services/Service.h"
#include "Framework/Inventory/IInventoryApi.h"
#include "Framework/Offline/OfflineApi.h"

class InventoryApi;
class OfflineBank;
class UserInventory;

// Moves an item of the inventory into the wallet at once, and tells the server later.
class OfflineInventory : public OfflineApi, public IInventoryApi
{
public:
    Task<Response> ClaimItem(std::string itemId) override;  // throws for an item that is not there

private:
    std::string SaveKey() const override { return "PendingRequests_Inventory"; }
    Task<Response> SendRequestToServer(PendingOfflineRequest request) override;

    Service<InventoryApi> _online;
    Service<UserInventory> _userInventory;
    Service<OfflineBank> _offlineBank;
    Service<Topic<DoneInventoryUpdate>> _doneInventoryUpdatePub;
};
