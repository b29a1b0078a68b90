#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Network/Protocol.h"
#include <map>

class IGameServerConnection;

// Hands the notifications that the server pushes to those who have subscribed to their code. It opens the socket again
// whenever that was lost, so that a run which began without a network hears them too.
class NotificationManager : public Object, public IStart
{
public:
    using Handler = std::function<void(const ServerNotification&)>;

    void Start() override;

    // For the whole run, so only for services of the project. With flushPending the handler is first given what the
    // server has kept for the player.
    Task<> Subscribe(ServerNotificationCode code, Handler handler, bool flushPending);
    Task<> Delete(std::vector<std::string> ids);  // persistent notifications, once they are dealt with

    static Json MemberOf(const ServerNotification& notification, std::string_view name);  // of its content, or throws

private:
    static constexpr int ListLimit = 100;
    static constexpr double ReconnectPause = 30;  // real seconds

    Task<> StayConnected();
    Task<> FlushPending(ServerNotificationCode code, Handler handler);
    void SocketOnReceivedNotification(const ServerNotification& notification);

    Service<IGameServerConnection> _connection;
    std::map<ServerNotificationCode, std::vector<Handler>> _notificationHandlers;
    std::vector<ServerNotification> _persistentNotifications;
    std::string _previousCursor;
};
