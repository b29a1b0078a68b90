#pragma once
#include "Common/Push/IPushManager.h"

// The place of a remote push service. There is none, so it never gets ready and shows nothing.
class RemotePushManager : public IPushManager
{
public:
    explicit RemotePushManager(const NotificationDefs& defs) : _defs(defs) {}

    void Initialize() override {}
    void ClearAllNotifications() override {}
    void ScheduleNotification(const NotificationData&) override {}
    bool Initialized() const override { return false; }

    std::string GetChannelName(const std::string& id) const  // the id itself when it has no name
    {
        const NotificationChannel* channel = _defs.GetDef().FindChannel(id);
        return channel ? channel->Name : id;
    }

private:
    const NotificationDefs& _defs;
};
