#include "Server/Samples/ComputerPlayers.h"
#include "Framework/Bank/BankIds.h"
#include "Server/Player/Players.h"
#include "Server/Player/Progress.h"
#include "Server/Social/Chat.h"
#include "Server/Social/Exchanges.h"
#include "Server/Social/Friends.h"
#include "Server/Social/Members.h"
#include "Server/Social/Notifications.h"
#include <algorithm>

namespace Server::ComputerPlayers
{
constexpr int64_t AnswerDelay = 15, QuietTime = 3600;  // seconds

static int64_t TimeBetweenWins(PlayerId player) { return Day + int64_t(Scramble(player) % (2 * Day)); }

void Add(Call& call, PlayerId player, int32_t topLevel)
{
    call.Db.Run("INSERT INTO computer_players (player, top_level, next_win) VALUES (?1, ?2, ?3)", player, topLevel,
        call.Now + TimeBetweenWins(player));
}

std::string ChatContent(Call& call, ChatMessageType type, std::string content)
{
    UserHeader sender = Players::HeaderOf(call, call.Player);
    return ToJson(MessageData{.userId = sender.Id,
        .userName = type == ChatMessageType::UserEvent ? sender.GetDisplayName() : sender.Username,
        .displayName = sender.DisplayName,
        .profilePic = sender.Avatar().ToString(),
        .type = type,
        .content = std::move(content),
        .date = Instant(std::chrono::seconds(call.Now))});
}

std::string EventContent(Call& call, GroupMessageType event, std::optional<std::string> otherName)
{
    return ChatContent(call, ChatMessageType::UserEvent, ToJson(UserEventData{std::move(otherName), event}));
}

std::string AskForLives(Call& call)
{
    call.Db.Run("DELETE FROM inventory WHERE player = ?1", call.Player);  // the player has used up the last gifts
    Call request = call.As(call.Player, ToJson(RequestExchangeDTO{.Currency = BankId::Heart}));
    return FromJson<ExchangeItem>(Exchanges::RequestGift(request)).Id;
}

void SendLife(Call& call, const std::string& exchangeId)
{
    Call gift = call.As(call.Player, ToJson(SendExchangeDTO{exchangeId, 1}));
    Exchanges::SendGift(gift);
}

static std::vector<std::pair<int64_t, int64_t>> PairsOf(Rows rows)
{
    std::vector<std::pair<int64_t, int64_t>> pairs;
    while (rows.Next()) pairs.emplace_back(rows.Number(0), rows.Number(1));
    return pairs;
}

static void WinLevels(Call& call)
{
    // Nobody waits for more than three days. A win that lies further ahead was planned before the clock was set back.
    call.Db.Run(
        "UPDATE computer_players SET next_win = ?1 + next_win % ?2 WHERE next_win > ?1 + ?2", call.Now, 3 * Day);
    for (auto [player, due] :
        PairsOf(call.Db.Query("SELECT player, next_win FROM computer_players WHERE next_win <= ?1", call.Now)))
    {
        int64_t wins = 1 + (call.Now - due) / TimeBetweenWins(player);
        call.Db.Run("UPDATE computer_players SET next_win = ?2 WHERE player = ?1", player,
            due + wins * TimeBetweenWins(player));
        int64_t levelsLeft = call.Db.Number("SELECT top_level FROM computer_players WHERE player = ?1", player) -
                             Players::LevelOf(call, player);
        BankItemsDTO record;
        if (levelsLeft > 0) record.WithItem(BankId::Level, int32_t(std::min(wins, levelsLeft)));
        Call win = call.As(player, ToJson(record));
        Progress::AddRecord(win);
    }
}

// Here and below, a time that is NOT BETWEEN a while ago and now, or a little later, is long past, or in a future that
// the clock has left.
static void AcceptFriends(Call& call)
{
    auto requests = PairsOf(call.Db.Query("SELECT player, other FROM computer_players CROSS JOIN friends USING "
                                          "(player) WHERE state = 2 AND updated NOT BETWEEN ?1 AND ?2",
        call.Now - AnswerDelay + 1, call.Now + LongestOpen));
    for (auto [player, other] : requests)
    {
        Call own = call.As(player);
        try
        {
            Friends::Add(own, other);
        }
        catch (const Refusal&)  // one of the two has no room
        {
            Friends::Delete(own, other);
        }
    }
}

static void AnswerJoinRequest(Call& leader, TeamId team, PlayerId asker)
{
    bool hasRoom = Members::Count(leader, team) < Members::Places;
    if (hasRoom)
    {
        Members::Promote(leader, team, asker);
        Chat::Write(leader, team,
            EventContent(leader, GroupMessageType::UserJoinRequestAccept, Players::ShownNameOf(leader, asker)));
    }
    else Members::Kick(leader, team, asker);
    using Code = ServerNotificationCode;
    Notifications::Send(leader, asker, {.Code = hasRoom ? Code::GroupUserRoleChanged : Code::GroupUserKicked});
}

static void AnswerJoinRequests(Call& call, TeamId team)
{
    Call leader = call.As(call.Db.Number(
        "SELECT player FROM members JOIN computer_players USING (player) WHERE team = ?1 AND role = 0", team));
    if (!leader.Player) return;
    auto askers =
        call.Db.Numbers("SELECT player FROM members WHERE team = ?1 AND role = 3 AND since NOT BETWEEN ?2 AND ?3"
                        " AND player NOT IN (SELECT player FROM computer_players)",
            team, call.Now - AnswerDelay + 1, call.Now + LongestOpen);
    for (PlayerId asker : askers) AnswerJoinRequest(leader, team, asker);
}

// Each life is given at its own time, so a player who was away finds them on coming back.
static void AnswerLifeRequests(Call& call, TeamId team)
{
    auto requests = call.Db.Numbers("SELECT id FROM exchanges WHERE team = ?1 AND type = 1 AND target = 0"
                                    " AND requester NOT IN (SELECT player FROM computer_players)",
        team);
    for (int64_t exchange : requests)
        while (true)
        {
            Call helper = call.As(call.Db.Number(
                "SELECT player FROM members JOIN computer_players USING (player) WHERE team = ?1 AND role < 3"
                " AND player NOT IN (SELECT player FROM helps WHERE exchange = ?2) ORDER BY members.helps, player",
                team, exchange));
            helper.Now = call.Db.Number("SELECT created + ?2 * (received + 1) AS due FROM exchanges"
                                        " WHERE id = ?1 AND received < wanted AND due < expires",
                exchange, AnswerDelay);
            if (!helper.Player || !helper.Now || helper.Now > call.Now) break;
            SendLife(helper, Ids::Exchange(exchange));
        }
}

static void KeepOneLifeRequestOpen(Call& call, TeamId team)
{
    if (call.Db.Number("SELECT 1 FROM exchanges JOIN computer_players ON player = requester"
                       " WHERE team = ?1 AND created <= ?2 AND expires > ?2",
            team, call.Now))
        return;
    Call asker =
        call.As(call.Db.Number("SELECT id FROM members JOIN computer_players USING (player) JOIN players ON id = player"
                               " WHERE team = ?1 AND role < 3 AND last_request NOT BETWEEN ?2 AND ?3"
                               " ORDER BY last_request, id",
            team, call.Now - call.Defs.Gifts.DelayDuration + 1, call.Now));
    if (asker.Player) AskForLives(asker);
}

// When a person has had the last word, and none of them has spoken for a while.
static void AnswerChat(Call& call, TeamId team, const Phrases& phrases)
{
    int64_t last = call.Db.Number("SELECT id FROM messages WHERE team = ?1 AND code = 0 ORDER BY id DESC", team);
    if (!call.Db.Number("SELECT 1 FROM messages WHERE id = ?1 AND created NOT BETWEEN ?2 AND ?3"
                        " AND sender NOT IN (SELECT player FROM computer_players)",
            last, call.Now - AnswerDelay + 1, call.Now))
        return;
    int64_t spoken = call.Db.Number("SELECT created FROM messages CROSS JOIN computer_players ON player = sender"
                                    " WHERE team = ?1 AND code = 0 ORDER BY id DESC",
        team);
    auto speakers = call.Db.Numbers(
        "SELECT player FROM members JOIN computer_players USING (player) WHERE team = ?1 AND role < 3", team);
    const bool hasJustSpoken = spoken > call.Now - QuietTime && spoken <= call.Now;
    if (hasJustSpoken || speakers.empty()) return;

    Call speaker = call.As(speakers[Scramble(last) % speakers.size()]);
    const auto& choice = phrases.at(Players::HeaderOf(call, speaker.Player).LangTag);
    Chat::Write(speaker, team, ChatContent(speaker, ChatMessageType::TextMessage, choice[last % choice.size()]));
}

void Advance(Call& call, const Phrases& phrases)
{
    WinLevels(call);
    AcceptFriends(call);
    // Where no person is, nothing needs to happen.
    auto teams = call.Db.Numbers(
        "SELECT team FROM (SELECT team, count(*) AS computers FROM computer_players CROSS JOIN members USING (player)"
        " GROUP BY team) AS mixed WHERE computers < (SELECT count(*) FROM members WHERE team = mixed.team)");
    for (TeamId team : teams)
    {
        AnswerJoinRequests(call, team);
        AnswerLifeRequests(call, team);
        KeepOneLifeRequestOpen(call, team);
        AnswerChat(call, team, phrases);
    }
}
}  // namespace Server::ComputerPlayers
