#pragma once
#include "Framework/Notification/NotificationDef.h"
#include <optional>
#include <span>

// What a push service sends along with a message.
struct RemotePushPayload
{
    static constexpr const char* DefaultChannelId = "push_default";
    static constexpr const char* ChannelPrefix = "push_";

    RemotePushPayload(const std::string& json, std::span<const NotificationChannel> channels);  // throws BadData

    std::optional<std::string> Type, Title, Text, LocalPushId;
    bool IsLocal = false, Foreground = false;
    std::string Channel;  // the id of the device's channel of that name, or one made of the name
};
