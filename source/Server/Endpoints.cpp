#include "Server/Endpoints.h"
#include "Engine/Base/ParseNumber.h"
#include "Server/Operators.h"
#include "Server/Player/Accounts.h"
#include "Server/Player/Players.h"
#include "Server/Player/Profiles.h"
#include "Server/Player/StandInPortraits.h"
#include "Server/Procedures.h"
#include "Server/Samples/SampleAccount.h"
#include "Server/Social/Chat.h"
#include "Server/Social/Friends.h"
#include "Server/Social/Members.h"
#include "Server/Social/Notifications.h"
#include "Server/Social/Teams.h"
#include <algorithm>

namespace Server
{
namespace
{
constexpr int64_t LongestPage = 100;
constexpr const char* Done = "{}";

int64_t LimitIn(const WebAddress& address)
{
    std::string text = address.ValueOf("limit");
    int64_t limit = text.empty() ? LongestPage : ParseNumber(text).value_or(0);
    if (limit < 1) throw Refusal::BadInput("the limit is a number above 0");
    return std::min(limit, LongestPage);
}

std::vector<std::string> ListIn(const WebAddress& address, std::string_view name)
{
    auto values = address.ValuesOf(name);
    if (std::ssize(values) > LongestPage) throw Refusal::BadInput(Format("at most {0} {1}", LongestPage, name));
    return values;
}

std::string SignIn(Call& call, PlayerId player)
{
    if (!player) throw Refusal::NotFound("there is no such account");
    return ToJson(SignInAnswer{Accounts::IssueToken(call, player)});
}

std::string SignInDevice(Call& call, const WebAddress&)
{
    auto request = call.Read<SignInRequest>();
    PlayerId player = Accounts::OfDevice(call, request.Id);
    if (player || !request.Create) return SignIn(call, player);

    bool isFirst = !call.Db.Number("SELECT 1 FROM devices LIMIT 1");
    player = Accounts::CreateForDevice(call, request.Id);
    if (isFirst && call.Settings.FirstAccount) call.Settings.FirstAccount->ApplyTo(call.As(player));
    return SignIn(call, player);
}

std::string SignInCustom(Call& call, const WebAddress&)
{
    return SignIn(call, Accounts::OfCustomId(call, call.Read<SignInRequest>().Id));
}

std::string CallProcedure(Call& call, const WebAddress& address)
{
    if (!call.Payload.empty()) call.Payload = call.Read<RpcBody>().Payload.value_or("");
    return ToJson(RpcBody{RunProcedure(call, address.Segments[1])});
}

std::string ListNotifications(Call& call, const WebAddress& address)
{
    return ToJson(Notifications::List(call, LimitIn(address), address.ValueOf("cursor")));
}

std::string DeleteNotifications(Call& call, const WebAddress& address)
{
    Notifications::Delete(call, ListIn(address, "ids"));
    return Done;
}

template <auto Change> std::string ChangeFriends(Call& call, const WebAddress& address)
{
    for (const std::string& id : ListIn(address, "ids")) Change(call, Players::WithId(call, id));
    for (const std::string& name : ListIn(address, "names")) Change(call, Players::WithUsername(call, name));
    return Done;
}

std::string ListTeams(Call& call, const WebAddress& address) { return ToJson(Teams::List(call, LimitIn(address))); }

template <auto Change> std::string ChangeTeam(Call& call, const WebAddress& address)
{
    Change(call, Ids::Team.Parse(address.Segments[1]));
    return Done;
}

// The caller tells which role it saw, and whoever has another one by now is left alone. The change has been made then,
// by a call whose answer was lost or by another leader; made twice, it would raise a newcomer by two steps.
template <auto Change> std::string ChangeRoles(Call& call, const WebAddress& address)
{
    const TeamId team = Ids::Team.Parse(address.Segments[1]);
    const std::string seen = address.ValueOf("role");
    for (const std::string& id : ListIn(address, "users"))
    {
        const PlayerId player = Ids::Player.Parse(id);
        const Membership member = Members::Of(call, player);
        if (seen.empty() || member.Team != team || std::to_string(int(member.Role)) == seen) Change(call, team, player);
    }
    return Done;
}

template <auto Change> std::string ChangeMembers(Call& call, const WebAddress& address)
{
    for (const std::string& id : ListIn(address, "users"))
        Change(call, Ids::Team.Parse(address.Segments[1]), Ids::Player.Parse(id));
    return Done;
}

std::string ListMessages(Call& call, const WebAddress& address)
{
    TeamId team = Chat::ChannelOfCaller(call, address.Segments[1]);
    bool isForward = address.ValueOf("forward") == "true";
    return ToJson(Chat::History(call, team, LimitIn(address), isForward, address.ValueOf("cursor")));
}

std::string UpdateAccount(Call& call, const WebAddress&)
{
    Profiles::SetTimeZone(call);
    return Done;
}

// Also serves the import of friends: a stand-in account has none, so that is the link alone.
std::string LinkSocial(Call& call, const WebAddress&)
{
    if (Accounts::Link(call, "facebook", call.Read<SocialRequest>().Token).Status != LinkStatus::Linked)
        throw Refusal::Conflict("that account cannot be linked");
    return Done;
}

constexpr Endpoint Endpoints[] = {
    {"POST", "call/*", Endpoint::WithSession, CallProcedure},
    {"POST", "session/device", Endpoint::WithServerKey, SignInDevice},
    {"POST", "session/custom", Endpoint::WithServerKey, SignInCustom},
    {"PUT", "account", Endpoint::WithSession, UpdateAccount},
    {"POST", "account/social", Endpoint::WithSession, LinkSocial},
    {"GET", "notifications", Endpoint::WithSession, ListNotifications},
    {"DELETE", "notifications", Endpoint::WithSession, DeleteNotifications},
    {"POST", "friends", Endpoint::WithSession, ChangeFriends<Friends::Add>},
    {"DELETE", "friends", Endpoint::WithSession, ChangeFriends<Friends::Delete>},
    {"POST", "friends/block", Endpoint::WithSession, ChangeFriends<Friends::Block>},
    {"POST", "friends/import", Endpoint::WithSession, LinkSocial},
    {"GET", "groups", Endpoint::WithSession, ListTeams},
    {"DELETE", "groups/*", Endpoint::WithSession, ChangeTeam<Teams::Delete>},
    {"POST", "groups/*/leave", Endpoint::WithSession, ChangeTeam<Members::Leave>},
    {"POST", "groups/*/promote", Endpoint::WithSession, ChangeRoles<Members::Promote>},
    {"POST", "groups/*/demote", Endpoint::WithSession, ChangeRoles<Members::Demote>},
    {"POST", "groups/*/kick", Endpoint::WithSession, ChangeMembers<Members::Kick>},
    {"GET", "channels/*/messages", Endpoint::WithSession, ListMessages},

    {"GET", "play", Endpoint::Anybody, Operators::GetInvitePage, "text/html; charset=utf-8"},
    {"GET", "portraits/*", Endpoint::Anybody, StandInPortraits::Get, "image/png"},
    {"GET", "getVersion", Endpoint::Anybody, Operators::GetVersion},
    {"POST", "setdatanew", Endpoint::Anybody, Operators::KeepReport},
    {"POST", "setMini", Endpoint::Anybody, Operators::KeepReport},
    {"POST", "AddReport", Endpoint::Anybody, Operators::KeepReport},
    {"POST", "sendReport", Endpoint::Anybody, Operators::KeepMessage},
    {"POST", "sendContactUs", Endpoint::Anybody, Operators::KeepMessage},
    {"GET", "api/v2/tables/*/records", Endpoint::WithTableToken, Operators::GetTableRecords},
};

bool Matches(std::string_view path, const std::vector<std::string>& segments)
{
    for (const std::string& segment : segments)
    {
        std::string_view wanted = path.substr(0, path.find('/'));
        if (wanted.empty() || (wanted != "*" && wanted != segment)) return false;
        path.remove_prefix(std::min(wanted.size() + 1, path.size()));
    }
    return path.empty();
}
}  // namespace

const Endpoint* Endpoint::Find(std::string_view method, const WebAddress& address)
{
    for (const Endpoint& endpoint : Endpoints)
        if (endpoint.Method == method && Matches(endpoint.Path, address.Segments)) return &endpoint;
    return nullptr;
}
}  // namespace Server
