/*
 * Lets players ask their team for items and lets teammates send them. Gifts and donations share
 * one path and differ in their rules, in who pays and in the sender's reward. A request is a row
 * in exchanges, open until it is full or expired, and helps holds what each sender has put into
 * it. Sent items wait in the requester's inventory to be claimed. After a new request or a
 * delivery, the teammates who may see it are told, and the caller is answered with the exchange as
 * it now stands.
 */
#include "Server/Social/Exchanges.h"
#include "Server/Player/Players.h"
#include "Server/Player/Wallets.h"
#include "Server/Social/Inventory.h"
#include "Server/Social/Members.h"
#include "Server/Social/Notifications.h"
#include <algorithm>

namespace Server::Exchanges
{
static const ExchangeRules& RulesOf(Call& call, ExchangeType type)
{
    if (type == ExchangeType::Gift) return call.Defs.Gifts;
    return call.Defs.Donations;
}

// The currency must be a key of the rules for this type, which is what limits the things a player
// can ask for. Send looks the rule up again by the stored currency, so an open request is refused
// once its rule is gone.
static const ExchangeRule& RuleOf(Call& call, ExchangeType type, std::string_view currency)
{
    const auto& rules = RulesOf(call, type).Rules;
    auto found = rules.find(currency);
    if (found == rules.end()) throw Refusal::BadInput("that cannot be asked for");
    return found->second;
}

// The exchange as the viewer sees it, with what the viewer has given.
static ExchangeItem Load(Call& call, int64_t exchange, PlayerId viewer)
{
    // The viewer is matched in the join and not in WHERE, so an exchange to which they have given
    // nothing still yields its row.
    Rows row = call.Db.Query(
        "SELECT requester, currency, target, exchanges.amount, received, wanted, helps.amount, type, created, expires"
        " FROM exchanges LEFT JOIN helps ON exchange = id AND player = ?2 WHERE id = ?1",
        exchange, viewer);
    row.Next();
    return {Ids::Exchange(exchange), Ids::Player(row.Number(0)), Players::ShownNameOf(call, row.Number(0)), row.Text(1),
        Ids::Player(row.Number(2)), row.Int(3), row.Int(4), row.Int(5), row.Int(6), ExchangeType(row.Int(7)),
        row.Number(8), row.Number(9)};
}

// Of the caller's team, neither full nor expired, and not meant for somebody else alone.
static std::vector<int64_t> OpenToCaller(Call& call)
{
    return call.Db.Numbers("SELECT id FROM members JOIN exchanges USING (team) WHERE player = ?1 AND role < 3"
                           " AND received < wanted AND expires > ?2 AND (target IN (0, ?1) OR requester = ?1)"
                           " ORDER BY id",
        call.Player, call.Now);
}

static std::string TellTeamAndAnswer(Call& call, int64_t exchange)
{
    // Viewer 0 is nobody: the text that goes to the teammates leaves out the caller's own share,
    // which the answer at the end includes.
    std::string content = R"({"item":)" + ToJson(Load(call, exchange, 0)) + "}";
    // Who may see a request is decided as in OpenToCaller, but full ones are not left out, so the
    // delivery that fills a request is told too.
    auto teammates = call.Db.Numbers("SELECT player FROM exchanges JOIN members USING (team) WHERE id = ?1 AND role < 3"
                                     " AND player != ?2 AND (target IN (0, player) OR requester = player)",
        exchange, call.Player);
    for (PlayerId teammate : teammates)
        Notifications::Send(call, teammate, {.Code = ServerNotificationCode::ExchangeUpdated, .Content = content});
    return ToJson(Load(call, exchange, call.Player));
}

// A time in the future is from before the clock was set back, and keeps nobody waiting.
static int64_t LastRequestTime(Call& call)  // 0: there was none
{
    return call.Db.Number(
        "SELECT last_request FROM players WHERE id = ?1 AND last_request <= ?2", call.Player, call.Now);
}

static PlayerId TargetOf(Call& call, const RequestExchangeDTO& request, TeamId team)
{
    // 0 stands for the whole team, and the queries above test for it.
    if (request.TargetUser.value_or("").empty()) return 0;
    PlayerId target = Ids::Player.Parse(*request.TargetUser);
    if (Members::Of(call, target).Team != team)
        throw Refusal::NotFound("that player is not in the team", "FaultNoSuchMember");
    return target;
}

// What the caller has asked for a moment ago, without hearing the answer.
static int64_t JustRequested(Call& call, ExchangeType type, const std::string& currency)
{
    // A game that asks again within this time gets the first exchange back. Asked at 1000 and
    // again at 1030, the row counts, as 1000 is above 970; at 1060 it no longer does, as 1000 is
    // not above 1000.
    constexpr int64_t Moment = 60;  // seconds
    return call.Db.Number("SELECT id FROM exchanges WHERE requester = ?1 AND type = ?2 AND currency = ?3"
                          " AND created > ?4 AND created <= ?5",
        call.Player, type, currency, call.Now - Moment, call.Now);
}

static std::string Request(Call& call, ExchangeType type)
{
    auto request = call.Read<RequestExchangeDTO>();
    TeamId team = Members::TeamOfCaller(call);
    const ExchangeRules& rules = RulesOf(call, type);
    const ExchangeRule& rule = RuleOf(call, type, request.Currency.value_or(""));
    // Must come before the check of the delay, which would refuse the very repetition that is
    // answered here.
    if (int64_t exchange = JustRequested(call, type, rule.Currency)) return ToJson(Load(call, exchange, call.Player));
    // The delay runs from the last request of either type. With a delay of 600, a request at 1000
    // bars the next one up to 1599, and 1600 passes.
    if (int64_t last = LastRequestTime(call); last != 0 && call.Now < last + rules.DelayDuration)
        throw Refusal::Conflict("the caller has asked a short while ago", "FaultTooSoon");
    if (Inventory::Count(call, call.Player) > call.Defs.Inventory.MaxItems)
        throw Refusal::Conflict("the caller's inventory is full", "FaultInventoryFull");

    // Kept with the player and not read from the exchange, because Members::Remove deletes that
    // row: leaving the team does not shorten the wait.
    call.Db.Run("UPDATE players SET last_request = ?2 WHERE id = ?1", call.Player, call.Now);
    // Of either type, so asking for a donation also ends an open gift request.
    call.Db.Run("DELETE FROM exchanges WHERE requester = ?1", call.Player);
    int64_t exchange = call.Db.Insert(
        "INSERT INTO exchanges (team, requester, target, type, currency, amount, wanted, created, expires)"
        " VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8, ?9)",
        team, call.Player, TargetOf(call, request, team), type, rule.Currency, rule.Amount, rule.MaxExchange, call.Now,
        call.Now + rules.ActiveDuration);
    return TellTeamAndAnswer(call, exchange);
}

static void Deliver(Call& call, int64_t exchange, PlayerId requester, const BankItem& item)
{
    call.Db.Run("UPDATE exchanges SET received = received + ?2 WHERE id = ?1", exchange, item.Value);
    // One row for each sender and exchange: 1 given first and 2 later make 3, which Send holds
    // against the personal limit.
    call.Db.Run("INSERT INTO helps VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET amount = amount + ?3", exchange,
        call.Player, item.Value);
    // Counts deliveries, whatever their amount, as does HelpsReceived below.
    call.Db.Run("UPDATE members SET helps = helps + 1 WHERE player = ?1", call.Player);
    Inventory::Give(call, requester, item);
    Wallets::Grant(call, requester, {{"HelpsReceived", 1}});
}

static std::string Send(Call& call, ExchangeType type)
{
    auto request = call.Read<SendExchangeDTO>();
    int64_t exchange = Ids::Exchange.Parse(request.ExchangeId.value_or(""));
    if (!std::ranges::count(OpenToCaller(call), exchange))
        throw Refusal::NotFound("that request is not open", "FaultRequestClosed");

    ExchangeItem item = Load(call, exchange, call.Player);
    PlayerId requester = Ids::Player.Parse(item.RequesterId);
    if (item.Type != type) throw Refusal::BadInput("that request is of the other kind");
    // OpenToCaller includes the caller's own request, because GetAll shows it, so it has to be
    // refused here.
    if (requester == call.Player) throw Refusal::Forbidden("nobody helps their own request");
    if (request.Amount < 1) throw Refusal::BadInput("the amount must be 1 or more");
    const ExchangeRule& rule = RuleOf(call, type, item.Currency);
    // An amount above the personal limit is refused whole and not cut: with a limit of 5 and 3
    // given already, 2 passes and 3 does not.
    if (request.Amount > rule.MaxPersonalExchange - item.DonatedAmount)
        throw Refusal::Conflict("the caller has given what one player may", "FaultAlreadyHelped");

    // Cut to what is still missing: of 5 offered when 8 of 10 have come in, only 2 are given. Full
    // exchanges were refused above, so at least 1 is left to give.
    BankItem given{item.Currency, std::min(request.Amount, item.MaxAmount - item.ReceivedAmount)};
    // A donation is always paid from the caller's wallet, a gift only where its rule has no
    // AutoSource.
    if (type == ExchangeType::Donation || !rule.AutoSource) Wallets::Take(call, call.Player, {given});
    Deliver(call, exchange, requester, given);
    if (type == ExchangeType::Gift) Wallets::Grant(call, call.Player, RewardForHelp().Items);
    return TellTeamAndAnswer(call, exchange);
}

std::string GetAll(Call& call)
{
    ExchangesInbox inbox;
    for (int64_t exchange : OpenToCaller(call)) inbox.Items.push_back(Load(call, exchange, call.Player));
    return ToJson(inbox);
}

std::string RequestGift(Call& call) { return Request(call, ExchangeType::Gift); }
std::string RequestDonation(Call& call) { return Request(call, ExchangeType::Donation); }
std::string SendGift(Call& call) { return Send(call, ExchangeType::Gift); }
std::string SendDonation(Call& call) { return Send(call, ExchangeType::Donation); }

void AddMarks(Call& call, Metadata& profile)
{
    // Without a past request the profile gets no mark at all, rather than a zero.
    if (int64_t time = LastRequestTime(call)) profile.Add("LastExchangeTS", time);
}
}  // namespace Server::Exchanges
