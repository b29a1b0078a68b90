#include "Engine/Base/Need.h"
#include "Engine/Tasks/Loop.h"
#include "Framework/Exchanges/Exchanges.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Sync/IStorageSync.h"
#include "Framework/Teams/TeamsApi.h"
#include "Framework/Users/UsersApi.h"

namespace
{
bool IsSoleLeader(const TeamData& team, const TeamMember& member)
{
    return member.Role == TeamRole::Leader &&
           std::ranges::count(team.Members, TeamRole::Leader, &TeamMember::Role) <= 1;
}

// None when all the others have only asked to join.
const TeamMember* FindSuccessor(const TeamData& team)
{
    for (TeamRole role : {TeamRole::CoLeader, TeamRole::Member})
        if (auto found = std::ranges::find(team.Members, role, &TeamMember::Role); found != team.Members.end())
            return &*found;
    return nullptr;
}

TeamMember NewMember(const TeamMessage& joined, const UserProfile& profile)
{
    TeamMember member;
    member.Id = joined.SenderId;
    member.Username = joined.Username;
    member.DisplayName = profile.DisplayName;
    member.SetAvatar(profile.Avatar());
    member.Metadata = profile.Metadata;
    member.IsOnline = profile.IsOnline;
    member.Collectibles = profile.Collectibles;
    member.Role = TeamRole::Member;
    return member;
}
}  // namespace

// ---- joining and leaving ----

Task<ResponseOf<TeamData>> TeamsApi::JoinTeam(std::string teamId)
{
    if (!co_await _connection->EnsureSession()) co_return Response::OfflineError();
    if (_myTeam->HasTeam() && OwnTeam().Id == teamId) co_return ResponseOf<TeamData>::With(OwnTeam());
    if (_myTeam->HasTeam()) co_return Response::Error(ResponseException("Already in a team"));
    co_return co_await Enter("teams_join", std::move(teamId));
}

// The server leaves the former team in the same change, so neither a refusal nor a kill leaves the player without one.
Task<ResponseOf<TeamData>> TeamsApi::ChangeTeam(std::string teamId)
{
    if (!co_await _connection->EnsureSession()) co_return Response::OfflineError();
    if (const Response team = co_await EnsureTeam(); !team.IsSuccessful()) co_return team;
    co_return co_await Enter("teams_change", std::move(teamId));
}

// The answer is the team as it is read back, not what the call to join says.
Task<ResponseOf<TeamData>> TeamsApi::Enter(std::string procedure, std::string teamId)
{
    constexpr double ReadSeconds = 15;  // a read that gives up publishes nothing
    const Response entered = co_await Caught(_connection->Rpc(std::move(procedure), teamId));
    if (!entered.IsSuccessful()) co_return entered;

    _myTeam->Team.reset();
    _needTeamUpdate->Publish();
    _needExchangesUpdate->Publish();
    co_await _doneTeamUpdate->Next(Memory()->Loop().After(ReadSeconds)).Ended();
    Life().ThrowIfCancelled();
    if (!_myTeam->HasTeam())
    {
        Log::Warning("Normal Join Failed!");
        if (!(co_await EnsureTeam()).IsSuccessful())
            co_return Response::Error(ResponseException("Cannot sync user team with server!"));
    }
    co_return ResponseOf<TeamData>::With(OwnTeam());
}

Task<ResponseOf<bool>> TeamsApi::LeaveTeam()
{
    if (!co_await _connection->EnsureSession()) co_return Response::OfflineError();
    if (!_myTeam->HasTeam())
    {
        Log::Warning("Normal Leave Failed!");
        const Response read = co_await _sync->OnlineGet(*_myTeam);
        if (!read.IsSuccessful()) co_return read;
        if (!_myTeam->HasTeam()) co_return ResponseOf<bool>::With(false);  // the first answer was lost
    }

    const TeamData team = OwnTeam();  // a copy: the channel may change the team while this waits
    if (IsSoleLeader(team, Need(team.FindMember(OwnId()), "the player's entry in the team")))
    {
        const TeamMember* successor = FindSuccessor(team);
        const Response settled = co_await (successor ? HandOverLead(*successor) : DeleteTeam());
        if (!settled.IsSuccessful()) co_return settled;
        if (!successor) co_return ResponseOf<bool>::With(true);
    }

    const Response left = co_await Caught(_connection->Client().LeaveGroup(_connection->Session(), team.Id));
    if (left.IsSuccessful()) ForgetTeam();
    co_return ResponseOf<bool>(left, false);
}

// Who has no team is told so, and not that there is no connection.
Task<Response> TeamsApi::EnsureTeam()
{
    if (_myTeam->HasTeam()) co_return Response::Success();
    const Response read = co_await _sync->OnlineGet(*_myTeam);
    if (!read.IsSuccessful() || _myTeam->HasTeam()) co_return read;
    co_return Response::Error(ResponseException::Fault("MyTeam has no Id", "FaultNoTeam"));
}

// Each promotion is one step.
Task<Response> TeamsApi::HandOverLead(TeamMember successor)
{
    const Response promoted = co_await Promote(successor);
    if (!promoted.IsSuccessful() || successor.Role == TeamRole::CoLeader) co_return promoted;
    successor.Role = TeamRole::CoLeader;
    co_return co_await Promote(successor);
}

// ---- what the team's channel reports ----

void TeamsApi::OnTeamMessageReceived(const TeamMessage& message)
{
    if (!_myTeam->Team) return;
    switch (message.Code)
    {
    case GroupMessageType::UserJoined: return AddMember(message).Forget();
    case GroupMessageType::UserJoinRequestAccept:
    case GroupMessageType::UserPromoted: return StepRole(message.SenderId, -1);
    case GroupMessageType::UserDemoted: return StepRole(message.SenderId, +1);
    case GroupMessageType::UserLeft:
    case GroupMessageType::UserKicked:
    case GroupMessageType::UserBanned: return RemoveMember(message.SenderId);
    default: return;
    }
}

Task<> TeamsApi::AddMember(TeamMessage joined)
{
    const auto user =
        co_await Caught(_connection->Rpc<UsersApi::GetUserProfileDTO>("users_get_profile", joined.SenderId));
    if (!user.IsSuccessful()) co_return Log::Warning("A new member cannot be read: {0}", user.ErrorMessage());
    if (!_myTeam->Team) co_return;

    // A read of the team may have brought the member already.
    TeamMember member = NewMember(joined, user.Result.Profile);
    if (TeamMember* listed = _myTeam->Team->FindMember(member.Id)) *listed = std::move(member);
    else _myTeam->Team->Members.push_back(std::move(member));
    _doneTeamUpdate->Publish();
}

void TeamsApi::StepRole(const std::string& memberId, int steps)
{
    TeamMember* member = _myTeam->Team->FindMember(memberId);
    if (!member) return;
    const int64_t role = int64_t(member->Role) + steps;
    member->Role = TeamRole(std::clamp(role, int64_t(TeamRole::Leader), int64_t(TeamRole::JoinRequest)));
    _doneTeamUpdate->Publish();
}

void TeamsApi::RemoveMember(const std::string& memberId)
{
    if (memberId == _connection->GetUserId()) _myTeam->Team.reset();
    else std::erase_if(_myTeam->Team->Members, [&](const TeamMember& member) { return member.Id == memberId; });
    std::erase_if(_exchangesInbox->Items, [&](const ExchangeItem& item) { return item.RequesterId == memberId; });
    _doneExchangesUpdate->Publish();
    _doneTeamUpdate->Publish();
}
