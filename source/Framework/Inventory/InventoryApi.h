#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Inventory/IInventoryApi.h"
#include "Framework/Inventory/UserInventory.h"
#include "Framework/Network/RequestStamp.h"
#include "Framework/Storage/StorageTopics.h"

class BankApi;
class IGameServerConnection;
class NotificationManager;
struct ServerNotification;

// Claims items on the server, whose errors it throws, and adds those that arrive to the inventory.
class InventoryApi : public Object, public IInventoryApi, public IStart
{
public:
    void Start() override;
    Task<Response> ClaimItem(std::string itemId) override;

    // Of a queued request, which the server carries out once for each id.
    Task<Response> SendClaim(std::string itemId, RequestStamp stamp);

private:
    void OnInventoryUpdateReceived(const ServerNotification& notification);
    void UpdateList(const std::vector<UserInventoryItem>& items);

    Service<IGameServerConnection> _connection;
    Service<BankApi> _bank;
    Service<NotificationManager> _notificationManager;
    Service<Topic<NeedInventoryUpdate>> _needInventoryUpdate;
    Service<Topic<DoneInventoryUpdate>> _doneInventoryUpdate;
    Service<UserInventory> _userInventory;
    Service<Topic<NeedWalletUpdate>> _needWalletUpdate;
};
