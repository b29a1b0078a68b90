#include "Framework/Inventory/InventoryApi.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Notification/NotificationManager.h"

InventoryApi::InventoryApi(IGameServerConnection& connection, NotificationManager& notificationManager,
    Topic<DoneInventoryUpdate>& doneInventoryUpdate, UserInventory& userInventory,
    Topic<NeedWalletUpdate>& needWalletUpdate)
    : _connection(connection), _notificationManager(notificationManager), _doneInventoryUpdate(doneInventoryUpdate),
      _userInventory(userInventory), _needWalletUpdate(needWalletUpdate)
{}

void InventoryApi::Start()
{
    auto handler = [this](const ServerNotification& notification) { OnInventoryUpdateReceived(notification); };
    _notificationManager.Subscribe(ServerNotificationCode::InventoryUpdated, handler, false).Forget();
}

Task<Response> InventoryApi::SendClaim(std::string itemId, RequestStamp stamp)
{
    Response response = co_await _connection.Rpc("inventory_claim", itemId, {.Stamp = std::move(stamp)});
    if (!response.IsSuccessful() || !_userInventory.Items.Remove(itemId)) co_return response;
    _doneInventoryUpdate.Publish();
    _needWalletUpdate.Publish();
    co_return response;
}

void InventoryApi::OnInventoryUpdateReceived(const ServerNotification& notification)
{
    UpdateList(FromJson<std::vector<UserInventoryItem>>(NotificationManager::MemberOf(notification, "items")));
    if (notification.Persistent) _notificationManager.Delete({notification.Id}).Forget();
}

void InventoryApi::UpdateList(const std::vector<UserInventoryItem>& items)
{
    for (const UserInventoryItem& item : items)
    {
        _userInventory.Items.emplace(item.Id, item);
        _doneInventoryUpdate.Publish();
    }
}
