#include "Framework/Teams/TeamsApi.h"
#include "Engine/Base/Need.h"
#include "Framework/Chat/ChatApi.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Notification/INotificationApi.h"
#include "Framework/Users/MyProfile.h"

namespace
{
TeamData TeamOf(const ServerGroup& group)
{
    TeamData team;
    team.Id = group.Id;
    team.Name = group.Name;
    team.Description = group.Description;
    team.Logo = group.AvatarUrl;
    team.Type = group.Open ? TeamType::Open : TeamType::Closed;
    team.MemberCount = group.EdgeCount;
    team.MaximumMembers = group.MaxCount;
    if (!group.Metadata.empty()) team.Metadata = Serialization::Deserialize<Metadata>(std::string_view(group.Metadata));
    return team;
}

NotificationDTO MemberNotice(ServerNotificationCode code, std::string subject)
{
    NotificationDTO notice;
    notice.Code = code;
    notice.Subject = std::move(subject);
    return notice;
}

NotificationDTO RoleNotice() { return MemberNotice(ServerNotificationCode::GroupUserRoleChanged, "RoleChanged"); }
}  // namespace

TeamsApi::TeamsApi()
{
    _chatApi->TeamMessageReceived.Subscribe(
        Life(), [this](const TeamMessage& message) { OnTeamMessageReceived(message); });
}

TeamData& TeamsApi::OwnTeam() const
{
    return Need(_myTeam->HasTeam() ? _myTeam->Team.get() : nullptr, "the player's team");
}

std::string TeamsApi::OwnId() const { return Need(_myProfile->Profile(), "the own profile").Id; }

// ---- reading ----

Task<ResponseOf<std::vector<TeamData>>> TeamsApi::SearchTeam(SearchTeamDTO dto)
{
    return Caught(_connection->Rpc<std::vector<TeamData>>("teams_search", dto));
}

Task<ResponseOf<std::vector<TeamData>>> TeamsApi::GetTeamsToJoin() { return Caught(ListTeams()); }

Task<ResponseOf<std::vector<TeamData>>> TeamsApi::ListTeams()
{
    constexpr int Limit = 50;
    if (!co_await _connection->EnsureSession()) co_return Response::OfflineError();
    const GroupList list = co_await _connection->Client().ListGroups(_connection->Session(), Limit);
    std::vector<TeamData> teams;
    std::ranges::transform(list.Groups, std::back_inserter(teams), TeamOf);
    co_return ResponseOf<std::vector<TeamData>>::With(std::move(teams));
}

Task<ResponseOf<TeamData>> TeamsApi::GetTeam(std::string teamId)
{
    return Caught(_connection->Rpc<TeamData>("teams_get_data", teamId));
}

Task<ResponseOf<std::vector<TeamMember>>> TeamsApi::GetMembers(std::string teamId)
{
    ResponseOf<TeamData> team = co_await GetTeam(std::move(teamId));
    co_return ResponseOf<std::vector<TeamMember>>(team, std::move(team.Result.Members));
}

// ---- the own team ----

Task<ResponseOf<TeamData>> TeamsApi::CreateTeam(CreateTeamDTO team)
{
    const ResponseOf<TeamData> created =
        co_await _connection->Rpc<TeamData>("teams_create", team, {.Mode = CallMode::InTurn});
    if (!created.IsSuccessful()) co_return created;
    Log::Info("Team Created. Result: {0}", created.Result.ToString());
    _myTeam->Team = std::make_shared<TeamData>(created.Result);
    _doneTeamUpdate->Publish();
    co_return created;
}

Task<Response> TeamsApi::UpdateTeam(UpdateTeamDTO dto)
{
    const Response response = co_await Caught(_connection->Rpc("teams_update", dto));
    if (!response.IsSuccessful() || !_myTeam->HasTeam()) co_return response;  // the next read brings the change
    TeamData& team = OwnTeam();
    team.Name = dto.Name.value_or("");
    team.Description = dto.Description.value_or("");
    team.Logo = dto.Logo.value_or("");
    team.Type = dto.TeamType;
    team.Metadata.insert_or_assign("RequiredLevel", Json(dto.RequiredLevel));
    _doneTeamUpdate->Publish();
    co_return Response::Success();
}

Task<Response> TeamsApi::DeleteTeam()
{
    if (!co_await _connection->EnsureSession()) co_return Response::OfflineError();
    const Response response = co_await Caught(_connection->Client().DeleteGroup(_connection->Session(), OwnTeam().Id));
    if (response.IsSuccessful()) ForgetTeam();
    co_return response;
}

void TeamsApi::ForgetTeam()
{
    _myTeam->Team.reset();
    _doneTeamUpdate->Publish();
    _needExchangesUpdate->Publish();
}

// ---- its members ----

Task<Response> TeamsApi::Promote(TeamMember member) { return ChangeMember("promote", std::move(member), RoleNotice()); }

Task<Response> TeamsApi::Demote(TeamMember member) { return ChangeMember("demote", std::move(member), RoleNotice()); }

Task<Response> TeamsApi::Kick(TeamMember member)
{
    const Response response =
        co_await ChangeMember("kick", member, MemberNotice(ServerNotificationCode::GroupUserKicked, "Kick"));
    if (!response.IsSuccessful()) co_return response;
    if (_myTeam->Team)
        std::erase_if(_myTeam->Team->Members, [&](const TeamMember& one) { return one.Id == member.Id; });
    _doneTeamUpdate->Publish();
    _needExchangesUpdate->Publish();
    co_return response;
}

// The member is told afterwards; the change stands whether that arrives or not.
Task<Response> TeamsApi::ChangeMember(std::string change, TeamMember member, NotificationDTO notice)
{
    if (!co_await _connection->EnsureSession()) co_return Response::OfflineError();
    // The team tab forgets the team when the notice in the chat, which is sent first, does not get through.
    if (const Response team = co_await EnsureTeam(); !team.IsSuccessful()) co_return team;
    const Response response = co_await Caught(_connection->Client().ChangeGroupUser(
        _connection->Session(), OwnTeam().Id, change, member.Id, int(member.Role)));
    if (!response.IsSuccessful()) co_return response;
    notice.ReceiverId = member.Id;
    notice.SenderId = OwnId();
    _notificationApi->SendNotification(std::move(notice)).Forget();
    co_return response;
}
