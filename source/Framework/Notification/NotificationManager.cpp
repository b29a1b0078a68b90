#include "Framework/Notification/NotificationManager.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Network/GameServerClient.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Network/RealtimeSocket.h"

// A notification that one handler cannot use must not be kept from the others.
static void DeliverNotification(const NotificationManager::Handler& handler, const ServerNotification& notification)
{
    try
    {
        handler(notification);
    }
    catch (const std::exception&)
    {}
}

void NotificationManager::Start()
{
    _connection->Socket().ReceivedNotification.Subscribe(
        Life(), [this](const ServerNotification& notification) { SocketOnReceivedNotification(notification); });
    StayConnected().Forget();
}

Task<> NotificationManager::StayConnected()
{
    while (true)
    {
        co_await _connection->EnsureSocket();
        co_await RealDelay(ReconnectPause, Life());
    }
}

Task<> NotificationManager::Subscribe(ServerNotificationCode code, Handler handler, bool flushPending)
{
    if (flushPending && co_await _connection->EnsureSocket()) co_await FlushPending(code, handler);
    _notificationHandlers[code].push_back(std::move(handler));
}

Task<> NotificationManager::FlushPending(ServerNotificationCode code, Handler handler)
{
    const NotificationList listed =
        co_await _connection->Client().ListNotifications(_connection->Session(), ListLimit, _previousCursor);
    _previousCursor = listed.CacheableCursor;
    std::ranges::copy(listed.Notifications, std::back_inserter(_persistentNotifications));
    for (const ServerNotification& notification : _persistentNotifications)
        if (notification.Code == code) DeliverNotification(handler, notification);
}

Task<> NotificationManager::Delete(std::vector<std::string> ids)
{
    return _connection->Client().DeleteNotifications(_connection->Session(), std::move(ids));
}

void NotificationManager::SocketOnReceivedNotification(const ServerNotification& notification)
{
    auto found = _notificationHandlers.find(notification.Code);
    if (found == _notificationHandlers.end()) return;
    for (const Handler& handler : found->second) DeliverNotification(handler, notification);
}

Json NotificationManager::MemberOf(const ServerNotification& notification, std::string_view name)
{
    const Json content = Json::Parse(notification.Content);
    if (const Json* member = content.Find(name)) return *member;
    throw BadData("the notification has no " + std::string(name));
}
