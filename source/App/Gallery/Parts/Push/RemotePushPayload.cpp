#include "App/Gallery/Parts/Push/RemotePushPayload.h"
#include "Engine/Data/Json.h"
#include <algorithm>
#include <cctype>

static std::optional<std::string> TextOf(const Json& value)
{
    if (value.IsNull()) return std::nullopt;
    return value.IsText() ? value.AsText() : value.Text();
}

static std::string Lower(std::string text)
{
    for (char& letter : text) letter = char(std::tolower(static_cast<unsigned char>(letter)));
    return text;
}

static bool ReadBool(const Json& value, const char* name)
{
    const std::string text = Lower(TextOf(value).value_or("false"));
    if (text != "true" && text != "false") throw BadData(std::string(name) + " is neither true nor false");
    return text == "true";
}

static std::string FindChannel(const Json& value, std::span<const NotificationChannel> channels)
{
    const std::optional<std::string> name = TextOf(value);
    if (!name) return RemotePushPayload::DefaultChannelId;
    const auto own = std::ranges::find(channels, *name, &NotificationChannel::Name);
    if (own != channels.end()) return own->Id;
    std::string id = Lower(*name);
    std::ranges::replace(id, ' ', '_');
    return RemotePushPayload::ChannelPrefix + id;
}

RemotePushPayload::RemotePushPayload(const std::string& json, std::span<const NotificationChannel> channels)
{
    const Json sent = Json::Parse(json, "push message");
    Type = TextOf(sent["notif_type"]);
    Title = TextOf(sent["header"]);
    Text = TextOf(sent["title"]);
    IsLocal = ReadBool(sent["local_push"], "local_push");
    LocalPushId = TextOf(sent["local_push_id"]);
    Foreground = ReadBool(sent["foreground"], "foreground");
    Channel = FindChannel(sent["pw_channel"], channels);
}
