#pragma once
#include "Framework/Notification/NotificationDef.h"

// What shows notifications while the game is closed.
class IPushManager
{
public:
    virtual void Initialize() = 0;  // prepares the channels
    virtual void ClearAllNotifications() = 0;
    virtual void ScheduleNotification(const NotificationData& notification) = 0;  // Delay seconds from now
    virtual bool Initialized() const = 0;
    virtual void OnApplicationQuit() {}  // also when it is paused and resumed

protected:
    ~IPushManager() = default;
};
