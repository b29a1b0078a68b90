#pragma once
#include "Framework/Notification/INotificationApi.h"

class IGameServerConnection;

// It answers the server's errors instead of throwing them.
class NotificationApi : public Object, public INotificationApi
{
public:
    explicit NotificationApi(IGameServerConnection& connection) : _connection(connection) {}

    Task<Response> SendNotification(NotificationDTO dto) override;

private:
    IGameServerConnection& _connection;
};
