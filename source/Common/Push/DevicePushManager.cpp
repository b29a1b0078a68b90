#include "Common/Push/DevicePushManager.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Fields.h"
#include <fstream>

void DevicePushManager::Initialize()
{
    if (Initialized()) return;
    _channels = _defs->GetDef().Channels;
    if (_channels.empty()) _channels = {{"default_channel_id", "Default Game Channel", "Generic notifications"}};
}

void DevicePushManager::ClearAllNotifications()
{
    std::ofstream out(_file);
    out << R"({"channels":)" << ToJson(_channels) << "}\n";
}

void DevicePushManager::ScheduleNotification(const NotificationData& notification)
{
    const LocalTime due = _clock->Local() + std::chrono::seconds(notification.Delay);
    Json line = Json::Object{{"at", _clock->ToIso(due)}, {"title", notification.Title}, {"body", notification.Text}};
    if (!notification.Channel.empty()) line["group"] = notification.Channel;
    if (!notification.IconSmall.empty()) line["smallIcon"] = notification.IconSmall;
    if (!notification.IconLarge.empty()) line["largeIcon"] = notification.IconLarge;

    std::ofstream out(_file, std::ios::app);
    out << line.Text() << '\n' << std::flush;
    if (!out) Log::Warning("Cannot create notification for platform");
}
