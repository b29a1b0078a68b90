#pragma once
#include "Engine/Tasks/Task.h"
#include "Framework/Network/Response.h"
#include "Framework/Notification/NotificationDTO.h"

// Notifies another player through the server.
class INotificationApi
{
public:
    virtual ~INotificationApi() = default;
    virtual Task<Response> SendNotification(NotificationDTO dto) = 0;
};
