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
    TeamManager(ChatApi& chatApi, NotificationManager& notifications, MyTeam& myTeam, MyProfile& myProfile,
        Topic<NeedTeamUpdate>& needTeamUpdate);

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

    ChatApi& _chatApi;
    NotificationManager& _notifications;
    MyTeam& _myTeam;
    MyProfile& _myProfile;
    Topic<NeedTeamUpdate>& _needTeamUpdate;

    std::vector<std::string> _joinRequestUsersId;
    int32_t _unreadMessages = 0;
};
