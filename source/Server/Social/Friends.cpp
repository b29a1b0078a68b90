/*
 * Keeps each player's list of friends, requests and blocks, and suggests strangers to befriend. A
 * change usually touches two rows, the caller's for the other and the other's for the caller, and
 * the next states follow from both present ones. The other player is then notified, except where
 * they have blocked the caller. Limits are checked for each state apart, and a full list of
 * received requests drops its oldest instead of refusing.
 */
#include "Server/Social/Friends.h"
#include "Framework/Friends/FriendList.h"
#include "Server/Player/Players.h"
#include "Server/Social/Notifications.h"

namespace Server::Friends
{
using State = FriendStateType;
constexpr int64_t MostRecommended = 10;

// No row and a block are different answers here, while Load shows both as banned.
static std::optional<State> StateOf(Call& call, PlayerId player, PlayerId other)
{
    Rows row = call.Db.Query("SELECT state FROM friends WHERE player = ?1 AND other = ?2", player, other);
    return row.Next() ? std::optional(State(row.Int(0))) : std::nullopt;
}

// Each state has its own count, so a full list of blocks does not stop a new friendship.
static void NeedRoom(Call& call, PlayerId player, State state)
{
    if (call.Db.Number("SELECT count(*) FROM friends WHERE player = ?1 AND state = ?2", player, state) >=
        FriendList::MaxFriends)
        throw Refusal::Conflict("a list of friends or of requests is full", "FaultFriendsFull");
}

// However many strangers ask, a friend can still ask too. Whose request is dropped goes on waiting, as after a block.
static void MakeRoomForRequest(Call& call, PlayerId player)
{
    // Leaves one place free: with a limit of 50, the newest 49 requests stay and the older ones
    // go. LIMIT -1 means no limit and is there because SQLite takes OFFSET only after a LIMIT.
    call.Db.Run("DELETE FROM friends WHERE player = ?1 AND other IN (SELECT other FROM friends"
                " WHERE player = ?1 AND state = ?2 ORDER BY updated DESC, other DESC LIMIT -1 OFFSET ?3)",
        player, State::RequestReceived, FriendList::MaxFriends - 1);
}

static void SetState(Call& call, PlayerId player, PlayerId other, State state)
{
    call.Db.Run("INSERT OR REPLACE INTO friends VALUES (?1, ?2, ?3, ?4)", player, other, state, call.Now);
}

// Who is in none of the caller's lists counts as banned: at that state the game takes them out of its own.
static Friend Load(Call& call, PlayerId other)
{
    Rows row = call.Db.Query("SELECT state, updated FROM friends WHERE player = ?1 AND other = ?2", call.Player, other);
    if (!row.Next()) return {State::Banned, call.Now, Players::HeaderOf(call, other)};
    return {State(row.Int(0)), row.Number(1), Players::HeaderOf(call, other)};
}

std::string GetAll(Call& call)
{
    FriendList list;
    for (PlayerId other : call.Db.Numbers("SELECT other FROM friends WHERE player = ?1 ORDER BY updated", call.Player))
        list.AddFriendLocal(Load(call, other));
    return ToJson(list);
}

std::string GetOne(Call& call) { return ToJson(Load(call, Players::WithId(call, call.Payload))); }

std::string GetRecommended(Call& call)
{
    // There is no lower bound on the level, but the highest come first: a caller at level 20 is
    // shown players from 25 downwards. Whoever is in one of the caller's lists, blocked ones
    // included, is left out.
    auto strangers = call.Db.Numbers("SELECT id FROM players WHERE level <= ?2 + 5 AND id != ?1"
                                     " AND id NOT IN (SELECT other FROM friends WHERE player = ?1)"
                                     " ORDER BY level DESC, crowns DESC LIMIT ?3",
        call.Player, Players::LevelOf(call, call.Player), MostRecommended);
    RecommendedFriends answer;
    for (PlayerId stranger : strangers) answer.Recommendations.push_back(Players::HeaderOf(call, stranger));
    return ToJson(answer);
}

void Add(Call& call, PlayerId other)
{
    if (other == call.Player) throw Refusal::BadInput("nobody is their own friend", "FaultOwnFriend");
    auto own = StateOf(call, call.Player, other), others = StateOf(call, other, call.Player);
    // A repeated call changes nothing and sends no second notification. A block by the caller does
    // not stop here: it is replaced by the request or the friendship.
    if (own == State::Friends || own == State::RequestSent) return;

    bool accepts = others == State::RequestSent;  // also when the caller's list has dropped it
    const State ownNext = accepts ? State::Friends : State::RequestSent;
    const State othersNext = accepts ? State::Friends : State::RequestReceived;
    // Both checks come before the first write, so a full list refuses while the two rows still
    // agree. Only an acceptance can fail on the other's list.
    NeedRoom(call, call.Player, ownNext);
    if (accepts) NeedRoom(call, other, othersNext);
    SetState(call, call.Player, other, ownNext);
    // Who is blocked sees a request that is never answered.
    if (others == State::Banned) return;
    if (!accepts) MakeRoomForRequest(call, other);
    SetState(call, other, call.Player, othersNext);
    auto code = accepts ? ServerNotificationCode::FriendRequestAccepted : ServerNotificationCode::FriendRequestReceived;
    Notifications::Send(call, other, {.Code = code, .Persistent = true});
}

void Delete(Call& call, PlayerId other)
{
    // This also lifts the caller's own block of the other, while the other's block of the caller
    // survives the next statement.
    call.Db.Run("DELETE FROM friends WHERE player = ?1 AND other = ?2", call.Player, other);
    const int lost = call.Db.Run(
        "DELETE FROM friends WHERE player = ?1 AND other = ?2 AND state != ?3", other, call.Player, State::Banned);
    // Their game then asks for the new state, so nobody answers a request that was taken back.
    if (lost)
        Notifications::Send(call, other, {.Code = ServerNotificationCode::FriendRequestReceived, .Persistent = true});
}

void Block(Call& call, PlayerId other)
{
    if (other == call.Player) throw Refusal::BadInput("nobody blocks themselves");
    // Goes first so that the pair's old row is not counted: blocking somebody a second time works
    // even when the list of blocks is at its limit.
    Delete(call, other);
    NeedRoom(call, call.Player, State::Banned);
    SetState(call, call.Player, other, State::Banned);
}
}  // namespace Server::Friends
