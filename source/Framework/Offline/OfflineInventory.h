#pragma once
#include "Framework/Inventory/IInventoryApi.h"
#include "Framework/Offline/OfflineApi.h"

class InventoryApi;
class OfflineBank;
class UserInventory;

// Moves an item of the inventory into the wallet at once, and tells the server later.
class OfflineInventory : public OfflineApi, public IInventoryApi
{
public:
    OfflineInventory(InventoryApi& online, UserInventory& userInventory, OfflineBank& offlineBank,
        Topic<DoneInventoryUpdate>& doneInventoryUpdate)
        : _online(online), _userInventory(userInventory), _offlineBank(offlineBank),
          _doneInventoryUpdatePub(doneInventoryUpdate)
    {}

    Task<Response> ClaimItem(std::string itemId) override;  // throws for an item that is not there

private:
    std::string SaveKey() const override { return "PendingRequests_Inventory"; }
    Task<Response> SendRequestToServer(PendingOfflineRequest request) override;

    InventoryApi& _online;
    UserInventory& _userInventory;
    OfflineBank& _offlineBank;
    Topic<DoneInventoryUpdate>& _doneInventoryUpdatePub;
};
