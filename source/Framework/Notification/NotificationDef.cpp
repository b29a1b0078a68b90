#include "Framework/Notification/NotificationDef.h"
#include "Engine/Base/Need.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Data/Fields.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/ABTest/ABTests.h"

const NameTable& NamesOf(NotificationType) { return EnumTable<NotificationType>(); }

NotificationData::NotificationData(
    const NotificationData& data, std::string title, std::string body, int32_t delaySecond)
    : NotificationData(data, std::move(title), std::move(body))
{
    Delay = delaySecond;
}

NotificationData::NotificationData(const NotificationData& data, std::string title, std::string body)
    : NotificationData(data)
{
    Title = std::move(title);
    Text = std::move(body);
}

NotificationData::NotificationData(const NotificationData& data, int32_t delaySecond) : NotificationData(data)
{
    Delay = delaySecond;
}

void NotificationData::Fields(FieldList& f)
{
    f("Type", Type)("Title", Title)("Text", Text)("Channel", Channel)("IconSmall", IconSmall)("IconLarge", IconLarge);
    f("Delay", Delay)("IgnoreQuietHours", IgnoreQuietHours);
}
void NotificationChannel::Fields(FieldList& f) { f("Id", Id)("Name", Name)("Description", Description); }
void NotificationDef::Fields(FieldList& f) { f("Notifs", Notifs, Replace)("Channels", Channels, Replace); }

const NotificationChannel* NotificationDef::FindChannel(std::string_view id) const
{
    for (const NotificationChannel& channel : Channels)
        if (channel.Id == id) return &channel;
    return nullptr;
}

const NotificationChannel* NotificationDef::FindChannelByName(std::string_view chName) const
{
    for (const NotificationChannel& channel : Channels)
        if (channel.Name == chName) return &channel;
    return nullptr;
}

NotificationDef& NotificationDefs::GetDef() const
{
    if (const std::string* group = _userAbTestList ? _userAbTestList->GroupOf("Notif") : nullptr)
        for (NotificationDef* def : _notificationDefs)
            if (def->DefinitionId() == *group) return *def;
    return _notificationDefDefault;
}

Task<> NotificationDefs::WaitToBeReady()
{
    while (!co_await Need(_userAbTestList, "the player's test groups").WaitToBeReady()) co_await RealDelay(1);
}
