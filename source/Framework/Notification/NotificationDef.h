#pragma once
#include "Engine/Data/Names.h"
#include "Framework/Storage/OnlineStorageObject.h"
#include <vector>

class UserABTestList;

enum class NotificationType {
    AfterClose,
    StarBox,
    DailyGift,
    WeeklyComeBack,
    FullHeart,
    OneHeart,
    StartLevelTournament,
    StartInTeamTournament,
    StartTeamTournament,
    MergeAdReady
};
const NameTable& NamesOf(NotificationType);

// A notification the device shows by itself.
struct NotificationData
{
    NotificationType Type = NotificationType::AfterClose;
    std::string Title, Text;
    std::string Channel;
    std::string IconSmall, IconLarge;
    int32_t Delay = 0;  // seconds from scheduling to showing
    bool IgnoreQuietHours = false;

    NotificationData() = default;
    NotificationData(const NotificationData& data, std::string title, std::string body, int32_t delaySecond);
    NotificationData(const NotificationData& data, std::string title, std::string body);
    NotificationData(const NotificationData& data, int32_t delaySecond);
    void Fields(FieldList& f);
};

struct NotificationChannel
{
    std::string Id, Name, Description;
    void Fields(FieldList& f);
};

class NotificationDef : public DefinitionObject
{
public:
    std::vector<NotificationData> Notifs;
    std::vector<NotificationChannel> Channels;

    std::string DefKey() const { return DefinitionId(); }
    const NotificationChannel* FindChannel(std::string_view id) const;
    const NotificationChannel* FindChannelByName(std::string_view chName) const;
    void Fields(FieldList& f) override;
};

class NotificationDefA : public NotificationDef
{
public:
    std::string DefinitionId() const override { return "notification_defs_a"; }
};

class NotificationDefB : public NotificationDef
{
public:
    std::string DefinitionId() const override { return "notification_defs_b"; }
};

class NotificationDefDefault : public NotificationDef
{
public:
    std::string DefinitionId() const override { return "notification_defs_default"; }
};

// The variant that the player's test group asks for, else the default.
class NotificationDefs : public Object
{
public:
    NotificationDefs(NotificationDef& byDefault, std::vector<NotificationDef*> variants)
        : _notificationDefDefault(byDefault), _notificationDefs(std::move(variants))
    {}
    void Init(UserABTestList& userAbTestList) { _userAbTestList = &userAbTestList; }
    NotificationDef& GetDef() const;
    Task<> WaitToBeReady();  // until the player's groups are known

private:
    NotificationDef& _notificationDefDefault;
    std::vector<NotificationDef*> _notificationDefs;
    UserABTestList* _userAbTestList = nullptr;
};
