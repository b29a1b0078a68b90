#pragma once
#include "Common/Push/IPushManager.h"
#include "Engine/Base/Clock.h"
#include "Engine/Data/Files.h"

// Stands in for the device's scheduler, which a desktop lacks: the channels and what is scheduled are lines of JSON in
// the data folder, and nothing is ever shown.
class DevicePushManager : public Object, public IPushManager
{
public:
    static constexpr const char* FileName = "notifications-not-shown.jsonl";

    DevicePushManager(const NotificationDefs& defs, const Files& files, const Clock& clock)
        : _defs(defs), _file(files.Data() / FileName), _clock(clock)
    {}

    void Initialize() override;
    void ClearAllNotifications() override;
    void ScheduleNotification(const NotificationData& notification) override;
    bool Initialized() const override { return !_channels.empty(); }

private:
    const NotificationDefs& _defs;
    Path _file;
    const Clock& _clock;
    std::vector<NotificationChannel> _channels;
};
