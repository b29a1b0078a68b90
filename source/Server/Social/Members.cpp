/*
 * Moves players into, out of and up and down within teams. A player's single row in members also
 * stands for a request to join, told apart by its role, so most checks look at team and role
 * together. The team's size and score are stored copies, which Recount must refresh whenever a
 * real member comes or goes. Leaving goes through Leave, which also finds a new leader or disbands
 * an empty team; Remove alone does neither.
 */
#include "Server/Social/Members.h"
#include "Server/Calls/Sockets.h"
#include "Server/Player/Players.h"
#include "Server/Social/Chat.h"
#include "Server/Social/Notifications.h"
#include "Server/Social/Teams.h"

namespace Server::Members
{
constexpr int64_t MostJoinRequests = 50;

Membership Of(Call& call, PlayerId player)
{
    Rows row = call.Db.Query("SELECT team, role FROM members WHERE player = ?1", player);
    return row.Next() ? Membership{row.Number(0), TeamRole(row.Int(1))} : Membership{};
}

TeamId TeamOfCaller(Call& call)
{
    Membership membership = Of(call, call.Player);
    if (!membership.IsMember()) throw Refusal::Conflict("the caller is in no team", "FaultNoTeam");
    return membership.Team;
}

// A time in the future was written before the clock was set back.
bool HasJoinedSince(Call& call, int64_t time)
{
    return call.Db.Number(
        "SELECT 1 FROM members WHERE player = ?1 AND since BETWEEN ?2 AND ?3", call.Player, time, call.Now);
}

// The stored size, correct only after Recount. Join requests are not in it.
int64_t Count(Call& call, TeamId team) { return call.Db.Number("SELECT size FROM teams WHERE id = ?1", team); }

void Recount(Call& call, TeamId team)
{
    // A member at level 9 with 3 crowns adds 13 to the score. The sum over no members is NULL,
    // which coalesce turns into 0.
    call.Db.Run("UPDATE teams SET (size, score) = (SELECT count(*), coalesce(sum(level + 1 + crowns), 0)"
                " FROM members JOIN players ON players.id = player WHERE team = ?1 AND role < 3) WHERE id = ?1",
        team);
}

void Add(Call& call, TeamId team, PlayerId player, TeamRole role)
{
    call.Db.Run(
        "INSERT INTO members (player, team, role, since) VALUES (?1, ?2, ?3, ?4)", player, team, role, call.Now);
    Recount(call, team);
}

void Remove(Call& call, PlayerId player)
{
    // Read before the row is deleted, since afterwards Of would return team 0 and the wrong team
    // would be recounted.
    TeamId team = Of(call, player).Team;
    call.Db.Run("DELETE FROM members WHERE player = ?1", player);
    call.Db.Run("DELETE FROM exchanges WHERE requester = ?1", player);
    call.Realtime.Evict(player);
    Recount(call, team);
}

void Expel(Call& call, TeamId team, PlayerId player)
{
    Chat::Announce(call, team, GroupMessageType::UserKicked, player);
    Remove(call, player);
    // Who has only asked to join does not hear the channel.
    Notifications::Send(call, player, {.Code = ServerNotificationCode::GroupUserKicked});
}

static void NeedRoom(Call& call, TeamId team)
{
    // Requests to join take no place, but a full team accepts no new ones either, because Enter
    // checks here before it looks at the type.
    if (Count(call, team) >= Places) throw Refusal::Conflict("the team is full", "FaultTeamFull");
}

// However many strangers ask, the next one can still ask too.
static void MakeRoomForRequest(Call& call, TeamId team)
{
    // Keeps the newest 49 requests, so that the caller's becomes the 50th at most. Each older one
    // is expelled, which announces it and tells the asker.
    for (PlayerId asker : call.Db.Numbers("SELECT player FROM members WHERE team = ?1 AND role = 3"
                                          " ORDER BY since DESC, player DESC LIMIT -1 OFFSET ?2",
             team, MostJoinRequests - 1))
        Expel(call, team, asker);
}

static void AskToJoin(Call& call, TeamId team)
{
    MakeRoomForRequest(call, team);
    Add(call, team, call.Player, TeamRole::JoinRequest);
    for (PlayerId leader : call.Db.Numbers("SELECT player FROM members WHERE team = ?1 AND role <= 1", team))
        Notifications::Send(call, leader, {.Code = ServerNotificationCode::JoinGroupRequest});
}

static std::string Enter(Call& call, bool leavesFormerTeam)
{
    TeamId team = Teams::WithId(call, call.Payload);
    Membership own = Of(call, call.Player);
    if (own.Team == team) return {};  // the answer to the first try was lost
    // A pending request counts as a team here, so Join refuses until it is withdrawn, while Change
    // gives it up.
    if (own.Team && !leavesFormerTeam) throw Refusal::Conflict("the caller is in a team already", "FaultAlreadyInTeam");

    TeamData data = Teams::Summary(call, team);
    // Levels are stored one lower than the team's requirement counts them: a stored 9 meets a
    // required 10.
    if (int64_t(Players::LevelOf(call, call.Player)) + 1 < data.GetRequiredLevel())
        throw Refusal::Conflict("the caller's level is too low for the team", "FaultLevelTooLow");
    NeedRoom(call, team);
    // Comes after every refusal, so that a caller who is turned away keeps the former team, and
    // before Add, as a player has one row. With no former team it does nothing.
    Leave(call, own.Team);
    if (data.Type == TeamType::Closed) AskToJoin(call, team);
    else
    {
        Add(call, team, call.Player, TeamRole::Member);
        Chat::Announce(call, team, GroupMessageType::UserJoined, call.Player);
    }
    return {};
}

std::string Join(Call& call) { return Enter(call, false); }
std::string Change(Call& call) { return Enter(call, true); }

static void ChangeRole(Call& call, TeamId team, PlayerId player, TeamRole role, GroupMessageType message)
{
    // Does not recount, as a change among real members alters neither size nor score. Promote does
    // so itself when it accepts a request.
    call.Db.Run("UPDATE members SET role = ?2 WHERE player = ?1", player, role);
    Chat::Announce(call, team, message, player);
}

// The game hands the lead on before it leaves, but it may not know of the latest changes.
static void EnsureLeader(Call& call, TeamId team)
{
    // The highest role comes first, then the longest membership. Requests sort last, and Leave
    // calls this only when a real member is left, so the heir is never a mere asker.
    PlayerId heir = call.Db.Number("SELECT player FROM members WHERE team = ?1 ORDER BY role, since, player", team);
    for (TeamRole role = Of(call, heir).Role; role != TeamRole::Leader;)
    {
        // One step at a time, each with its own announcement, so a plain member is promoted twice.
        // If a leader remains, the loop does not run.
        role = TeamRole(int(role) - 1);
        ChangeRole(call, team, heir, role, GroupMessageType::UserPromoted);
    }
}

void Leave(Call& call, TeamId team)
{
    if (!team || Of(call, call.Player).Team != team) return;  // kicked meanwhile, or the first answer was lost
    Chat::Announce(call, team, GroupMessageType::UserLeft, call.Player);
    Remove(call, call.Player);
    // Remove has just recounted, so 0 means that no real member is left, even if requests are
    // still waiting.
    if (Count(call, team)) EnsureLeader(call, team);
    else Teams::Disband(call, team);
}

// The caller's role and the other's, when the caller leads this team and stands above the other.
static std::pair<TeamRole, TeamRole> RolesOfSuperiorAnd(Call& call, TeamId team, PlayerId player)
{
    Membership own = Of(call, call.Player), other = Of(call, player);
    if (own.Team != team || !own.Leads()) throw Refusal::Forbidden("the caller does not lead that team");
    if (other.Team != team) throw Refusal::NotFound("that player is not in the team", "FaultNoSuchMember");
    // A lower number is a higher role. Equal roles are refused too, which also keeps callers from
    // acting on themselves.
    if (other.Role <= own.Role) throw Refusal::Forbidden("that member's role is not below the caller's");
    return {own.Role, other.Role};
}

void Promote(Call& call, TeamId team, PlayerId player)
{
    auto [own, role] = RolesOfSuperiorAnd(call, team, player);
    if (role == TeamRole::JoinRequest)
    {
        // Checked again, because the team may have filled up since the request was made.
        NeedRoom(call, team);
        // Membership counts from the acceptance and not from the request, which matters for
        // HasJoinedSince and for the choice of an heir.
        call.Db.Run("UPDATE members SET since = ?2 WHERE player = ?1", player, call.Now);
        ChangeRole(call, team, player, TeamRole::Member, GroupMessageType::UserJoinRequestAccept);
        Recount(call, team);
    }
    else if (own != TeamRole::Leader) throw Refusal::Forbidden("only a leader promotes a member");
    else ChangeRole(call, team, player, TeamRole(int(role) - 1), GroupMessageType::UserPromoted);
}

void Demote(Call& call, TeamId team, PlayerId player)
{
    if (RolesOfSuperiorAnd(call, team, player).second != TeamRole::CoLeader)
        throw Refusal::Conflict("only a co-leader can be demoted");
    ChangeRole(call, team, player, TeamRole::Member, GroupMessageType::UserDemoted);
}

void Kick(Call& call, TeamId team, PlayerId player)
{
    if (Of(call, player).Team != team) return;  // has left meanwhile, or the first answer was lost
    // Called for its refusals alone. A co-leader can therefore turn down requests and remove plain
    // members, but not another co-leader.
    RolesOfSuperiorAnd(call, team, player);
    Chat::Announce(call, team, GroupMessageType::UserKicked, player);
    // Unlike Expel, this sends the player no notification; the caller's game can do so through
    // Notifications::Relay.
    Remove(call, player);
}
}  // namespace Server::Members
