#include "Framework/Teams/TeamManager.h"
#include "Engine/Base/Need.h"
#include "Framework/Chat/ChatApi.h"
#include "Framework/Notification/NotificationManager.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Teams/TeamData.h"
#include "Framework/Users/MyProfile.h"

TeamManager::TeamManager()
{
    _chatApi->TeamMessageReceived.Subscribe(
        Life(), [this](const TeamMessage& message) { TeamMessageSubscriber.Publish(message); });
}

void TeamManager::Start()
{
    auto subscribe = [this](ServerNotificationCode code, void (TeamManager::*handler)()) {
        _notifications
            ->Subscribe(
                code, [this, handler](const ServerNotification&) { (this->*handler)(); }, false)
            .Forget();
    };
    subscribe(ServerNotificationCode::JoinGroupRequest, &TeamManager::OnJoinGroupRequestReceived);
    subscribe(ServerNotificationCode::GroupUserRoleChanged, &TeamManager::OnGroupRequestAcceptedReceived);
    subscribe(ServerNotificationCode::GroupUserKicked, &TeamManager::OnGroupUserKicked);
}

void TeamManager::OnJoinGroupRequestReceived()
{
    JoinRequestReceived.Publish();
    _needTeamUpdate->Publish();
}

void TeamManager::OnGroupUserKicked()
{
    Log::Warning("ReceivedUserKicked");
    UserKicked.Publish();
}

Task<Response> TeamManager::JoinTeamChat() { return _chatApi->JoinTeamChat(); }

Task<Response> TeamManager::LeaveTeamChat()
{
    const Response response = co_await _chatApi->LeaveTeamChat();
    _unreadMessages = 0;
    _joinRequestUsersId.clear();
    co_return response;
}

int32_t TeamManager::GetClanNotifsCount() const
{
    const std::string& ownId = Need(_myProfile->Profile(), "the own profile").Id;
    const TeamMember* own = Need(_myTeam->Team, "the player's team").FindMember(ownId);
    const bool seesRequests = own && own->Role == TeamRole::CoLeader;
    return _unreadMessages + (seesRequests ? int32_t(_joinRequestUsersId.size()) : 0);
}
