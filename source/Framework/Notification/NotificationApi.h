#pragma once
#include "Engine/Services/Service.h"
#include "Framework/Notification/INotificationApi.h"

class IGameServerConnection;

// It answers the server's errors instead of throwing them.
class NotificationApi : public Object, public INotificationApi
{
public:
    Task<Response> SendNotification(NotificationDTO dto) override;

private:
    Service<IGameServerConnection> _connection;
};
