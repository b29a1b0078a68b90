#pragma once
#include "Engine/Services/Service.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Teams/ITeamManager.h"

class ChatApi;
class MyProfile;
class MyTeam;
class NotificationManager;

class TeamManager : public Object, public ITeamManager, public IStart
{
public:
    TeamManager();

    Task<Response> JoinTeamChat() override;
    Task<Response> LeaveTeamChat() override;
    void RemoveJoinRequestUserId(const std::string&) override {}  // they stand among the members of MyTeam
    void ResetUnreadMessageCount() override { _unreadMessages = 0; }
    void SetUnreadMessageCount(int32_t count) override { _unreadMessages = count; }

    int32_t GetClanNotifsCount() const;  // unread messages, and for a co-leader the join requests

private:
    void Start() override;
    void OnJoinGroupRequestReceived();
    void OnGroupRequestAcceptedReceived() { JoinRequestAccepted.Publish(); }
    void OnGroupUserKicked();

    Service<ChatApi> _chatApi;
    Service<NotificationManager> _notifications;
    Service<MyTeam> _myTeam;
    Service<MyProfile> _myProfile;
    Service<Topic<NeedTeamUpdate>> _needTeamUpdate;

    std::vector<std::string> _joinRequestUsersId;
    int32_t _unreadMessages = 0;
};
