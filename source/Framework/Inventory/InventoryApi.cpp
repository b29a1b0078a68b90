#include "Framework/Inventory/InventoryApi.h"
#include "Framework/Bank/BankApi.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Notification/NotificationManager.h"

void InventoryApi::Start()
{
    auto handler = [this](const ServerNotification& notification) { OnInventoryUpdateReceived(notification); };
    _notificationManager->Subscribe(ServerNotificationCode::InventoryUpdated, handler, false).Forget();
}

// The item moves into the wallet at once: with a full bar, the next claim would lose its heart. An item is claimed
// once, so its id serves as that of the request: after a lost answer the next claim succeeds.
Task<Response> InventoryApi::ClaimItem(std::string itemId)
{
    const auto found = _userInventory->Items.find(itemId);
    if (found == _userInventory->Items.end()) co_return co_await SendClaim(itemId, {.Id = itemId});
    const UserInventoryItem item = found->second;
    _userInventory->Items.Remove(itemId);
    _doneInventoryUpdate->Publish();

    const Task<Response> claim =
        _bank->Expect(BankApi::Direction::Source, {item.CurrencyItem}, SendClaim(itemId, {.Id = itemId}));
    const TaskStatus end = co_await claim.Ended();
    if (end == TaskStatus::Failed || (end == TaskStatus::Succeeded && !(co_await claim).IsSuccessful()))
    {
        UpdateList({item});
        _needInventoryUpdate->Publish();  // perhaps only the answer was lost
    }
    co_return co_await claim;
}

Task<Response> InventoryApi::SendClaim(std::string itemId, RequestStamp stamp)
{
    Response response =
        co_await _connection->Rpc("inventory_claim", itemId, {.Stamp = std::move(stamp), .Mode = CallMode::InTurn});
    if (!response.IsSuccessful() || !_userInventory->Items.Remove(itemId)) co_return response;
    _doneInventoryUpdate->Publish();
    _needWalletUpdate->Publish();
    co_return response;
}

void InventoryApi::OnInventoryUpdateReceived(const ServerNotification& notification)
{
    UpdateList(FromJson<std::vector<UserInventoryItem>>(NotificationManager::MemberOf(notification, "items")));
    if (notification.Persistent) _notificationManager->Delete({notification.Id}).Forget();
}

void InventoryApi::UpdateList(const std::vector<UserInventoryItem>& items)
{
    for (const UserInventoryItem& item : items)
    {
        _userInventory->Items.emplace(item.Id, item);
        _doneInventoryUpdate->Publish();
    }
}
