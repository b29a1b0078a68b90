#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Chat/MessageData.h"
#include "Framework/Network/GameServerClient.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Teams/ITeamsApi.h"
#include "Framework/Teams/MyTeam.h"

class ChatApi;
class ExchangesInbox;
class IGameServerConnection;
class INotificationApi;
class IStorageSync;
class MyProfile;

// Also keeps the members of MyTeam current while the player is in the team's channel. Joining, leaving and that upkeep
// are in TeamsApiMembership.cpp.
class TeamsApi : public Object, public ITeamsApi
{
public:
    TeamsApi();

    Task<ResponseOf<TeamData>> CreateTeam(CreateTeamDTO team) override;
    Task<Response> UpdateTeam(UpdateTeamDTO dto) override;
    Task<ResponseOf<bool>> LeaveTeam() override;
    Task<ResponseOf<TeamData>> JoinTeam(std::string teamId) override;
    Task<ResponseOf<TeamData>> ChangeTeam(std::string teamId) override;
    Task<ResponseOf<std::vector<TeamData>>> SearchTeam(SearchTeamDTO dto) override;
    Task<ResponseOf<std::vector<TeamData>>> GetTeamsToJoin() override;
    Task<ResponseOf<TeamData>> GetTeam(std::string teamId) override;
    Task<ResponseOf<std::vector<TeamMember>>> GetMembers(std::string teamId) override;
    Task<Response> DeleteTeam() override;
    Task<Response> Promote(TeamMember member) override;
    Task<Response> Demote(TeamMember member) override;
    Task<Response> Kick(TeamMember member) override;

private:
    TeamData& OwnTeam() const;  // throws when the player has none
    std::string OwnId() const;
    Task<ResponseOf<std::vector<TeamData>>> ListTeams();
    Task<Response> ChangeMember(std::string change, TeamMember member, NotificationDTO notice);
    void ForgetTeam();

    Task<ResponseOf<TeamData>> Enter(std::string procedure, std::string teamId);
    Task<Response> EnsureTeam();
    Task<Response> HandOverLead(TeamMember successor);
    void OnTeamMessageReceived(const TeamMessage& message);
    Task<> AddMember(TeamMessage joined);
    void StepRole(const std::string& memberId, int steps);
    void RemoveMember(const std::string& memberId);

    Service<IGameServerConnection> _connection;
    Service<MyTeam> _myTeam;
    Service<Topic<NeedTeamUpdate>> _needTeamUpdate;
    Service<Topic<DoneTeamUpdate>> _doneTeamUpdate;
    Service<Topic<NeedExchangesUpdate>> _needExchangesUpdate;
    Service<ChatApi> _chatApi;
    Service<INotificationApi> _notificationApi;
    Service<MyProfile> _myProfile;
    Service<ExchangesInbox> _exchangesInbox;
    Service<Topic<DoneExchangesUpdate>> _doneExchangesUpdate;
    Service<IStorageSync> _sync;
};
