#pragma once
#include "Common/Push/IPushManager.h"
#include "Engine/Base/Clock.h"
#include "Engine/Data/Files.h"
#include "Engine/Services/Service.h"

// Stands in for the device's scheduler, which a desktop lacks: the channels and what is scheduled are lines of JSON in
// the data folder, and nothing is ever shown.
class DevicePushManager : public Object, public IPushManager
{
public:
    static constexpr const char* FileName = "notifications-not-shown.jsonl";

    void Initialize() override;
    void ClearAllNotifications() override;
    void ScheduleNotification(const NotificationData& notification) override;
    bool Initialized() const override { return !_channels.empty(); }

private:
    Service<const NotificationDefs> _defs;
    Service<const Files> _files;
    Service<const Clock> _clock;
    Path _file = _files->Data() / FileName;
    std::vector<NotificationChannel> _channels;
};
