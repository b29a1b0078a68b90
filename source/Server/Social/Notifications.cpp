/*
 * Sends notifications to players' games and keeps the persistent ones until they are deleted or
 * pushed out by newer ones. The server's own messages go straight to Send, while those that a game
 * wants to pass on enter through Relay, which first checks them against the teams' present state.
 * Kept ones are read page by page with List.
 */
#include "Server/Social/Notifications.h"
#include "Server/Calls/Sockets.h"
#include "Server/Player/Players.h"
#include "Server/Social/Members.h"

namespace Server::Notifications
{
constexpr int64_t MostKept = 100;
constexpr size_t LongestSubject = 100, LongestContent = 2000;

static int64_t Keep(Call& call, PlayerId receiver, const ServerNotification& notification)
{
    int64_t row =
        call.Db.Insert("INSERT INTO notifications (player, code, subject, content, sender) VALUES (?1, ?2, ?3, ?4, ?5)",
            receiver, notification.Code, notification.Subject, notification.Content, call.Player);
    // Keeps the newest 100: the subquery finds the 101st from the top, and that one and all older
    // ones go. With 100 or fewer it yields NULL, and nothing is deleted.
    call.Db.Run("DELETE FROM notifications WHERE player = ?1 AND id <="
                " (SELECT id FROM notifications WHERE player = ?1 ORDER BY id DESC LIMIT 1 OFFSET ?2)",
        receiver, MostKept);
    return row;
}

void Send(Call& call, PlayerId receiver, ServerNotification notification)
{
    // Set here for every notification, so the sender is always the player who makes the call.
    notification.SenderId = Ids::Player(call.Player);
    if (notification.Content.empty()) notification.Content = "{}";
    // Stored before it is sent, because the row's number becomes the id by which the game can
    // delete it later.
    if (notification.Persistent) notification.Id = Ids::Notification(Keep(call, receiver, notification));
    call.Realtime.Notify(receiver, std::move(notification));
}

// The receiver's game believes a notification, so a player may only tell what is true and theirs to tell.
static bool MayTell(Call& call, PlayerId receiver, ServerNotificationCode code)
{
    Membership sender = Members::Of(call, call.Player);
    if (!sender.Leads()) return false;
    TeamId receiversTeam = Members::Of(call, receiver).Team;
    if (code == ServerNotificationCode::GroupUserRoleChanged) return receiversTeam == sender.Team;
    // A kick can be told only once it has happened: the receiver is in no team, and the sender's
    // team has a kick message in the receiver's name, as Members announces it.
    return code == ServerNotificationCode::GroupUserKicked && !receiversTeam &&
           call.Db.Number("SELECT 1 FROM messages WHERE team = ?1 AND sender = ?2 AND code = ?3", sender.Team, receiver,
               GroupMessageType::UserKicked);
}

std::string Relay(Call& call)
{
    auto request = call.Read<NotificationDTO>();
    PlayerId receiver = Players::WithId(call, request.ReceiverId.value_or(""));
    if (!MayTell(call, receiver, request.Code))
        throw Refusal::Forbidden("only a team's leaders notify, and only of a kick or a new role");
    ServerNotification notification{.Code = request.Code,
        .Subject = request.Subject.value_or(""),
        .Content = ToJson(request.Content),
        .Persistent = request.Persistent};
    // Measured on the finished JSON, the form in which the content is stored and sent.
    LimitLength(notification.Subject, LongestSubject, "the subject");
    LimitLength(notification.Content, LongestContent, "the content");
    Send(call, receiver, std::move(notification));
    return {};
}

NotificationList List(Call& call, int64_t limit, std::string_view cursor)
{
    // The cursor is the last id already seen. With ids 5, 8 and 9, cursor 5 and limit 2 give 8 and
    // 9 and the new cursor 9; an empty page returns the cursor it was given.
    int64_t last = Ids::Notification.Parse(cursor);
    NotificationList list;
    Rows rows = call.Db.Query("SELECT id, code, subject, content, sender FROM notifications"
                              " WHERE player = ?1 AND id > ?2 ORDER BY id LIMIT ?3",
        call.Player, last, limit);
    while (rows.Next())
    {
        last = rows.Number(0);
        list.Notifications.push_back({Ids::Notification(last), ServerNotificationCode(rows.Int(1)), rows.Text(2),
            rows.Text(3), Ids::Player(rows.Number(4)), true});
    }
    list.CacheableCursor = Ids::Notification(last);
    return list;
}

void Delete(Call& call, const std::vector<std::string>& ids)
{
    // An id that is gone already or belongs to another player matches no row and is passed over.
    for (const std::string& id : ids)
        call.Db.Run(
            "DELETE FROM notifications WHERE id = ?1 AND player = ?2", Ids::Notification.Parse(id), call.Player);
}
}  // namespace Server::Notifications
