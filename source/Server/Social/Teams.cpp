/*
 * Answers the calls about teams: founding, editing, finding, listing and ending them. It writes
 * the teams table itself and leaves the places in a team to Members, the price to Wallets and the
 * notices to Chat and Notifications. Create and Update both store their form through WriteForm. A
 * team goes out through Summary, to which WithMembers adds the people, while ForCaller chooses who
 * may be shown. What a caller may not do ends in a thrown Refusal.
 */
#include "Server/Social/Teams.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Teams/TeamRequests.h"
#include "Framework/Utility/CleanName.h"
#include "Server/Player/Players.h"
#include "Server/Player/Wallets.h"
#include "Server/Social/Chat.h"
#include "Server/Social/Members.h"
#include "Server/Social/Notifications.h"
#include <algorithm>

namespace Server::Teams
{
constexpr size_t LongestName = 40, LongestDescription = 300, LongestLogo = 64;
constexpr int32_t MostListed = 50;

TeamId WithId(Call& call, std::string_view id)
{
    TeamId team = call.Db.Number("SELECT id FROM teams WHERE id = ?1", Ids::Team.Parse(id));
    if (!team) throw Refusal::NotFound("there is no such team", "FaultNoSuchTeam");
    return team;
}

// The share of the members who have won a level within a week, in percent.
static int64_t ActivityOf(Call& call, TeamId team)
{
    // Multiplies before it divides, since SQLite drops the fraction of whole numbers: 2 active
    // members of 3 give 200 / 3 = 66, while 2 / 3 would give 0.
    return call.Db.Number("SELECT 100 * sum(last_win > ?2) / count(*) FROM members JOIN players ON id = player"
                          " WHERE team = ?1 AND role < 3",
        team, call.Now - Week);
}

// The team must exist, as the answer of Next is not looked at. Columns are read by their place in
// the SELECT, so the numbers below must change with it.
TeamData Summary(Call& call, TeamId team)
{
    Rows row =
        call.Db.Query("SELECT name, description, logo, type, size, required_level FROM teams WHERE id = ?1", team);
    row.Next();
    return {.Id = Ids::Team(team),
        .Name = row.Text(0),
        .Description = row.Text(1),
        .Logo = row.Text(2),
        .Type = TeamType(row.Int(3)),
        .MemberCount = row.Int(4),
        .MaximumMembers = Members::Places,
        .Metadata = {{"RequiredLevel", row.Int(5)}, {"Activity", ActivityOf(call, team)}}};
}

// A higher role number ranks lower, so everyone down to the lowest role is listed. The caller's
// own row comes along whatever its role. The player's number settles ties, which keeps the order
// the same from call to call.
TeamData WithMembers(Call& call, TeamId team, TeamRole lowest)
{
    TeamData data = Summary(call, team);
    Rows rows = call.Db.Query("SELECT player, role, helps FROM members WHERE team = ?1 AND (role <= ?2 OR player = ?3)"
                              " ORDER BY role, since, player",
        team, lowest, call.Player);
    while (rows.Next())
    {
        TeamMember& member = data.Members.emplace_back();
        static_cast<UserProfile&>(member) = Players::ProfileOf(call, rows.Number(0));
        member.Role = TeamRole(rows.Int(1));
        member.AddMetaData("Gift", Json::Object{{BankId::Heart, rows.Int(2)}});
    }
    return data;
}

// Who asks to join is for the team alone to know.
static TeamData ForCaller(Call& call, TeamId team)
{
    // A membership can be a mere request to join: it has a Team, but IsMember is false. Such a
    // caller sees the members and their own request, not those of others.
    const Membership own = Members::Of(call, call.Player);
    return WithMembers(call, team, own.Team == team && own.IsMember() ? TeamRole::JoinRequest : TeamRole::Member);
}

// Whoever wants no name to be read types blanks.
static std::string NameIn(const auto& form)
{
    // When cleaning leaves nothing of a typed name, a single blank takes its place and passes the
    // check for an empty name in WriteForm. A missing name stays empty and is refused there.
    const std::string typed = form.Name.value_or(""), name = CleanName(typed);
    return name.empty() && !typed.empty() ? " " : name;
}

// The form of a new team and that of an edited one have the same fields.
static void WriteForm(Call& call, TeamId team, const auto& form)
{
    // The checks come before the one UPDATE, so a refused form changes nothing in the row. A field
    // left out becomes empty, so an edit without a description clears the stored one.
    const std::string name = NameIn(form);
    const std::string description = CleanName(form.Description.value_or(""));
    const std::string logo = form.Logo.value_or("");
    if (name.empty()) throw Refusal::BadInput("a team needs a name");
    LimitLength(name, LongestName, "the name");
    LimitLength(description, LongestDescription, "the description");
    LimitLength(logo, LongestLogo, "the logo");
    if (form.TeamType != TeamType::Open && form.TeamType != TeamType::Closed)
        throw Refusal::BadInput("a team is open or closed");
    if (form.RequiredLevel < 0) throw Refusal::BadInput("the required level must not be negative");
    call.Db.Run("UPDATE teams SET name = ?2, description = ?3, logo = ?4, type = ?5, required_level = ?6 WHERE id = ?1",
        team, name, description, logo, form.TeamType, form.RequiredLevel);
}

static bool IsAloneInTeamNamed(Call& call, Membership own, const std::string& name)
{
    return own.IsMember() &&
           call.Db.Number("SELECT 1 FROM teams WHERE id = ?1 AND name = ?2 AND size = 1", own.Team, name);
}

// The test for a repeated call must come before the refusal and the payment. A second try then
// gets the team of the first and pays nothing; further down it would be refused as a member
// already.
std::string Create(Call& call)
{
    auto form = call.Read<CreateTeamDTO>();
    Membership own = Members::Of(call, call.Player);
    if (IsAloneInTeamNamed(call, own, NameIn(form)))  // the answer to the first try was lost
        return ToJson(ForCaller(call, own.Team));
    if (own.IsMember()) throw Refusal::Conflict("the caller is in a team already", "FaultAlreadyInTeam");
    Wallets::Take(call, call.Player, {{BankId::Coin, TeamPrice}});
    Members::Leave(call, own.Team);  // withdraws a join request

    // The row starts with blank fields because WriteForm needs its id. Language and location come
    // from the founder and are not part of the form.
    TeamId team = call.Db.Insert("INSERT INTO teams (name, description, logo, type, required_level, language, location)"
                                 " SELECT '', '', '', 0, 0, language, location FROM players WHERE id = ?1",
        call.Player);
    WriteForm(call, team, form);
    Members::Add(call, team, call.Player, TeamRole::Leader);
    Chat::Announce(call, team, GroupMessageType::GroupCreated, call.Player);
    return ToJson(ForCaller(call, team));
}

std::string Update(Call& call)
{
    auto form = call.Read<UpdateTeamDTO>();
    Membership own = Members::Of(call, call.Player);
    if (!own.Leads() || form.Id != Ids::Team(own.Team)) throw Refusal::Forbidden("the caller does not lead that team");
    // Stored before the notices go out, so a game that reads its team again finds the new form.
    WriteForm(call, own.Team, form);
    // At this notice a game reads its team again.
    for (PlayerId member : call.Db.Numbers(
             "SELECT player FROM members WHERE team = ?1 AND role < 3 AND player != ?2", own.Team, call.Player))
        Notifications::Send(call, member, {.Code = ServerNotificationCode::JoinGroupRequest});
    return {};
}

std::string Search(Call& call)
{
    // A negative level, state or size and an empty language each switch their filter off. A limit
    // of zero or less becomes 50, as does 200, while 20 stays 20.
    auto request = call.Read<SearchTeamDTO>();
    LimitLength(request.Name, 2 * LongestName, "the name");
    // The game sends "%name%". Inside that, every character stands for itself.
    auto found = call.Db.Numbers("SELECT id FROM teams WHERE instr(search_form(name), search_form(trim(?1, '%')))"
                                 " AND (?2 < 0 OR required_level <= ?2) AND (?3 < 0 OR type = ?3)"
                                 " AND (?4 < 0 OR size <= ?4) AND (?5 = '' OR language = ?5)"
                                 " ORDER BY score DESC, id LIMIT ?6",
        request.Name, request.UnlockLevel, request.OpenState, request.MaxUserCount, request.LangTag,
        request.Limit > 0 ? std::min(request.Limit, MostListed) : MostListed);
    std::vector<TeamData> teams;
    for (TeamId team : found) teams.push_back(Summary(call, team));
    return ToJson(teams);
}

std::string GetData(Call& call) { return ToJson(ForCaller(call, WithId(call, call.Payload))); }

std::string GetCurrent(Call& call)
{
    MyTeam answer;
    if (TeamId team = Members::Of(call, call.Player).Team)
        answer.Team = std::make_shared<TeamData>(ForCaller(call, team));
    return ToJson(answer);
}

// In SQLite the comparison in ORDER BY is 0 for a team with room and 1 for a full one, which puts
// the full ones last whatever their score.
GroupList List(Call& call, int64_t limit)
{
    GroupList list;
    auto teams =
        call.Db.Numbers("SELECT id FROM teams ORDER BY size >= ?1, score DESC, id LIMIT ?2", Members::Places, limit);
    for (TeamId team : teams)
    {
        TeamData data = Summary(call, team);
        list.Groups.push_back({data.Id, data.Name, data.Description, data.Logo, data.Type == TeamType::Open,
            data.MemberCount, data.MaximumMembers, ToJson(data.Metadata)});
    }
    return list;
}

void Delete(Call& call, TeamId team)
{
    if (!call.Db.Number("SELECT 1 FROM teams WHERE id = ?1", team)) return;  // the first answer was lost
    Membership own = Members::Of(call, call.Player);
    if (!team || own.Team != team || own.Role != TeamRole::Leader)
        throw Refusal::Forbidden("only its leader deletes a team");
    // A game deletes the team that only its player is in, and may not have heard of who has joined.
    if (Members::Count(call, team) > 1) return Members::Leave(call, team);
    Members::Remove(call, call.Player);
    Disband(call, team);
}

// Checks no rights; that is up to the caller. The query names no role, so requests to join are
// ended too. The team's row goes last, so it is still there while Expel runs.
void Disband(Call& call, TeamId team)
{
    for (PlayerId player : call.Db.Numbers("SELECT player FROM members WHERE team = ?1", team))
        Members::Expel(call, team, player);
    call.Db.Run("DELETE FROM teams WHERE id = ?1", team);
}
}  // namespace Server::Teams
