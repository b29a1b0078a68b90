#include "Server/Social/Chat.h"
#include "Server/Calls/Sockets.h"
#include "Server/Player/Players.h"
#include "Server/Social/Members.h"

namespace Server::Chat
{
constexpr size_t LargestContent = 4000;  // bytes
constexpr int64_t MostKept = 1000;       // of one team

TeamId ChannelOfCaller(Call& call, std::string_view channelId)
{
    Membership own = Members::Of(call, call.Player);
    if (!own.IsMember() || channelId != Ids::Team(own.Team)) throw Refusal::Forbidden("the caller is not in that team");
    return own.Team;
}

static TeamMessage Load(Call& call, int64_t message)
{
    Rows row = call.Db.Query("SELECT code, content, created, sender FROM messages WHERE id = ?1", message);
    row.Next();
    return {Ids::Message(message), GroupMessageType(row.Int(0)), row.Text(1),
        ToIso(Instant(std::chrono::seconds(row.Number(2)))), Ids::Player(row.Number(3)),
        Players::UsernameOf(call, row.Number(3))};
}

static int64_t Post(Call& call, TeamId team, GroupMessageType code, PlayerId sender, std::string_view content)
{
    int64_t message =
        call.Db.Insert("INSERT INTO messages (team, code, sender, content, created) VALUES (?1, ?2, ?3, ?4, ?5)", team,
            code, sender, content, call.Now);
    call.Db.Run("DELETE FROM messages WHERE team = ?1 AND id <="
                " (SELECT id FROM messages WHERE team = ?1 ORDER BY id DESC LIMIT 1 OFFSET ?2)",
        team, MostKept);
    call.Realtime.Broadcast(team, Load(call, message));
    return message;
}

void Announce(Call& call, TeamId team, GroupMessageType event, PlayerId concerned)
{
    Post(call, team, event, concerned, "{}");
}

// The chat believes who is said to have removed or accepted somebody.
static void NeedRightToTell(Call& call, const MessageData& message)
{
    using enum GroupMessageType;
    if (message.type != ChatMessageType::UserEvent) return;
    const GroupMessageType event = call.As(call.Player, message.content).Read<UserEventData>().type;
    if (event != UserJoined && event != UserLeft && !Members::Of(call, call.Player).Leads())
        throw Refusal::Forbidden("only a team's leaders can have done that");
}

// Games show events, and what former members wrote, under the names inside the message: so the server writes them.
static std::string Signed(Call& call, const std::string& content)
{
    if (content.size() > LargestContent) throw Refusal::BadInput("the message is too long", "FaultTooLong");
    auto message = call.As(call.Player, content).Read<MessageData>();
    const std::string sender = Ids::Player(call.Player);
    if (!message.userId.empty() && message.userId != sender)
        throw Refusal::Forbidden("the message names another sender");
    NeedRightToTell(call, message);
    message.userId = sender;
    message.displayName = Players::ShownNameOf(call, call.Player);
    message.userName =
        message.type == ChatMessageType::UserEvent ? message.displayName : Players::UsernameOf(call, call.Player);
    return ToJson(message);
}

std::string Write(Call& call, TeamId team, const std::string& content)
{
    return Ids::Message(Post(call, team, GroupMessageType::ChatMessage, call.Player, Signed(call, content)));
}

static int64_t OwnMessage(Call& call, TeamId team, std::string_view messageId)
{
    int64_t message = Ids::Message.Parse(messageId);
    PlayerId sender =
        call.Db.Number("SELECT sender FROM messages WHERE id = ?1 AND team = ?2 AND code = 0", message, team);
    if (!sender) throw Refusal::NotFound("there is no such message");
    if (sender != call.Player) throw Refusal::Forbidden("a message is changed by its sender only");
    return message;
}

static void TellChange(Call& call, TeamId team, int64_t message, GroupMessageType change)
{
    TeamMessage told = Load(call, message);
    told.Code = change;
    call.Realtime.Broadcast(team, std::move(told));
}

void Update(Call& call, TeamId team, std::string_view messageId, const std::string& content)
{
    int64_t message = OwnMessage(call, team, messageId);
    call.Db.Run("UPDATE messages SET content = ?2 WHERE id = ?1", message, Signed(call, content));
    TellChange(call, team, message, GroupMessageType::ChatUpdate);
}

void Remove(Call& call, TeamId team, std::string_view messageId)
{
    int64_t message = OwnMessage(call, team, messageId);
    TellChange(call, team, message, GroupMessageType::ChatRemove);
    call.Db.Run("DELETE FROM messages WHERE id = ?1", message);
}

// A cursor is the id of the last message of the page before.
ChannelMessageList History(Call& call, TeamId team, int64_t limit, bool isForward, std::string_view cursor)
{
    int64_t last = Ids::Message.Parse(cursor);
    if (!last && !cursor.empty()) throw Refusal::BadInput("the cursor is none of this server's");
    auto messages =
        isForward ? call.Db.Numbers("SELECT id FROM messages WHERE team = ?1 AND id > ?2 ORDER BY id LIMIT ?3", team,
                        last, limit + 1)
                  : call.Db.Numbers("SELECT id FROM messages WHERE team = ?1 AND id < ?2 ORDER BY id DESC LIMIT ?3",
                        team, last ? last : INT64_MAX, limit + 1);

    ChannelMessageList list;
    if (std::ssize(messages) > limit)
    {
        messages.pop_back();
        list.NextCursor = Ids::Message(messages.back());
    }
    for (int64_t message : messages) list.Messages.push_back(Load(call, message));
    return list;
}
}  // namespace Server::Chat
