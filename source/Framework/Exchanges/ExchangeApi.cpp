#include "Framework/Exchanges/ExchangeApi.h"
#include "Engine/Tasks/FrameLoop.h"
#include "Engine/Web/Device.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Notification/NotificationManager.h"
#include "Framework/Users/MyProfile.h"

void ExchangeApi::Start()
{
    auto handler = [this](const ServerNotification& notification) { OnExchangeUpdated(notification); };
    _notificationManager->Subscribe(ServerNotificationCode::ExchangeUpdated, handler, false).Forget();
}

// ---- calls ----

Task<ResponseOf<ExchangeItem>> ExchangeApi::RequestDonate(RequestExchangeDTO dto)
{
    return Request("donate_request", std::move(dto));
}

Task<ResponseOf<ExchangeItem>> ExchangeApi::RequestGift(RequestExchangeDTO dto)
{
    if (!co_await _connection->EnsureSession()) co_return Response::OfflineError();
    co_return co_await Caught(Request("gift_request", std::move(dto)));
}

Task<Response> ExchangeApi::SendDonate(SendExchangeDTO dto)
{
    Response response = co_await Send("donate_send", std::move(dto));
    if (response.IsSuccessful()) _needWalletUpdate->Publish();
    co_return response;
}

Task<Response> ExchangeApi::SendGift(SendExchangeDTO dto)
{
    if (!co_await _connection->EnsureSession()) co_return Response::OfflineError();
    co_return co_await Caught(Send("gift_send", std::move(dto)));
}

Task<ResponseOf<ExchangeItem>> ExchangeApi::Request(std::string procedure, RequestExchangeDTO dto)
{
    ResponseOf<ExchangeItem> response = co_await _connection->Rpc<ExchangeItem>(std::move(procedure), dto);
    if (!response.IsSuccessful()) co_return response;
    UpdateLastExchangeTime();
    UpdateList(response.Result, false);
    co_return response;
}

// Help whose answer was lost is sent again under its first id: it counts once, and succeeds. After a refusal it is new.
Task<Response> ExchangeApi::Send(std::string procedure, SendExchangeDTO dto)
{
    const std::string help = procedure + ToJson(dto);
    const RequestStamp stamp{.Id = _unansweredHelp.try_emplace(help, NewGuid()).first->second};
    const auto response = co_await Caught(_connection->Rpc<ExchangeItem>(std::move(procedure), dto, {.Stamp = stamp}));
    if (response.IsSuccessful() || response.IsFault()) _unansweredHelp.erase(help);
    response.ThrowUnlessOffline();
    UpdateList(response.Result, false);
    co_return response;
}

void ExchangeApi::UpdateLastExchangeTime()
{
    if (UserProfile* profile = _myProfile->Profile())
        profile->AddMetaData(LastExchangeKey, _onlineTime->UtcNowOffset());
    _doneUserUpdate->Publish();
}

// ---- the inbox ----

// A pushed item is the same for the whole team, and so cannot say what this player has given.
void ExchangeApi::OnExchangeUpdated(const ServerNotification& notification)
{
    const Json item = NotificationManager::MemberOf(notification, "item");
    if (!item.IsNull()) UpdateList(FromJson<ExchangeItem>(item), true);
    if (notification.Persistent) _notificationManager->Delete({notification.Id}).Forget();
}

void ExchangeApi::UpdateList(ExchangeItem item, bool setPreviousDonatedCount)
{
    if (item.Id.empty()) return;  // the answer held none
    std::vector<ExchangeItem>& items = _inbox->Items;
    const size_t superseded = std::erase_if(
        items, [&](const ExchangeItem& held) { return held.RequesterId == item.RequesterId && held.Id != item.Id; });
    if (superseded > 0) Log::Info("Delete Duplicate Items in inbox: {0}", superseded);

    const auto held = std::ranges::find(items, item.Id, &ExchangeItem::Id);
    if (held == items.end())
    {
        if (!ShouldRemoveItem(item)) items.push_back(item);
    }
    else if (ShouldRemoveItem(item)) items.erase(held);
    else
    {
        if (setPreviousDonatedCount) item.DonatedAmount = held->DonatedAmount;
        *held = item;
    }
    _doneExchangeUpdate->Publish({std::make_shared<const ExchangeItem>(std::move(item))});
}

bool ExchangeApi::ShouldRemoveItem(const ExchangeItem& item) const
{
    return item.ReceivedAmount >= item.MaxAmount || item.ExpireTS <= _onlineTime->UtcNowOffset();
}

void ExchangeApi::Tick()
{
    if (Memory()->Loop().Frame() % FramesPerCleanUp != 0) return;
    if (std::erase_if(_inbox->Items, [this](const ExchangeItem& item) { return ShouldRemoveItem(item); }) > 0)
        _doneExchangeUpdate->Publish();
}
