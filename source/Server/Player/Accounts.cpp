#include "Server/Player/Accounts.h"
#include "Framework/Network/PlayerSession.h"
#include "Server/Calls/Secrets.h"
#include "Server/Calls/Visitors.h"
#include "Server/Player/Players.h"
#include "Server/Player/StandInPortraits.h"
#include <algorithm>

namespace Server::Accounts
{
constexpr size_t ShortestDeviceId = 10, LongestDeviceId = 128, LongestOutsideToken = 4096;

static std::pair<std::string_view, std::string_view> SplitAtDot(std::string_view text)
{
    size_t dot = std::min(text.find('.'), text.size());
    return {text.substr(0, dot), text.substr(std::min(dot + 1, text.size()))};
}

PlayerId OfDevice(Call& call, std::string_view deviceId)
{
    if (deviceId.size() < ShortestDeviceId || deviceId.size() > LongestDeviceId)
        throw Refusal::BadInput(Format("a device id has {0} to {1} bytes", ShortestDeviceId, LongestDeviceId));
    return call.Db.Number("SELECT player FROM devices WHERE hash = ?1", HashOf(deviceId));
}

// Else a stranger could fill the disk. Whoever is refused plays on as a guest, and comes in later.
static void NeedRoomForNewcomer(Call& call)
{
    constexpr int64_t Hour = 3600;
    LimitPerHour(call, "new accounts", call.Settings.NewAccountsPerNetwork);
    const int64_t newcomers = call.Db.Number(
        "SELECT count(*) FROM (SELECT joined FROM players WHERE id NOT IN (SELECT player FROM computer_players)"
        " ORDER BY id DESC LIMIT ?1) WHERE joined > ?2",
        call.Settings.NewAccountsPerHour, call.Now - Hour);
    if (newcomers >= call.Settings.NewAccountsPerHour) throw Refusal(429, "too many new accounts in this hour");
}

PlayerId CreateForDevice(Call& call, std::string_view deviceId)
{
    NeedRoomForNewcomer(call);
    PlayerId player = Players::Create(call, call.Settings.Location);
    call.Db.Run("INSERT INTO devices VALUES (?1, ?2)", HashOf(deviceId), player);
    return player;
}

// A custom id is the player's id with a signature: it cannot be guessed, and need not be stored.
static std::string CustomIdOf(Call& call, PlayerId player)
{
    return Ids::Player(player) + "." + call.Signing.Sign("custom id of " + Ids::Player(player));
}

PlayerId OfCustomId(Call& call, std::string_view customId)
{
    PlayerId player = Ids::Player.Parse(SplitAtDot(customId).first);
    return SameSecret(customId, CustomIdOf(call, player)) ? player : 0;
}

// A signature covers the server's key and the generation of tokens: with another key, and with a new generation, all
// sessions end.
static std::string SignedPartOf(Call& call, std::string_view claims)
{
    const int64_t generation = call.Db.Number("SELECT value FROM secrets WHERE name = 'generation'");
    return Format("session {0} {1} {2}", generation, claims, call.Settings.Key);
}

void ExpireTokens(Call& call)
{
    call.Db.Run("INSERT INTO secrets VALUES ('generation', 1) ON CONFLICT DO UPDATE SET value = value + 1");
}

std::string IssueToken(Call& call, PlayerId player)
{
    SessionClaims claims{
        Ids::Player(player), Players::UsernameOf(call, player), call.Now + call.Settings.SessionSeconds};
    return claims.Encode() + "." + call.Signing.Sign(SignedPartOf(call, claims.Encode()));
}

Session OfToken(Call& call, std::string_view token)
{
    auto [encoded, signature] = SplitAtDot(token);
    if (!call.Signing.Verify(SignedPartOf(call, encoded), signature)) throw Unauthorized("the session is not valid");
    SessionClaims claims = SessionClaims::Decode(encoded).value();
    if (claims.ExpiresAt <= call.Now) throw Unauthorized("the session has expired");
    return {Ids::Player.Parse(claims.UserId), claims.ExpiresAt};
}

void AddLink(Call& call, std::string_view provider, std::string_view outsideId)
{
    call.Db.Run("DELETE FROM links WHERE player = ?1 AND provider = ?2", call.Player, provider);
    call.Db.Run("INSERT OR REPLACE INTO links VALUES (?1, ?2, ?3)", provider, HashOf(outsideId), call.Player);
}

LinkResponseDTO Link(Call& call, std::string_view provider, std::string_view token)
{
    LimitLength(token, LongestOutsideToken, "the token");
    // This server cannot ask a provider whose token it is. A stand-in token is the outside account's id itself.
    if (!call.Settings.AcceptsStandInTokens || token.empty() || token == "refused") return {"", LinkStatus::NotLinked};

    PlayerId owner =
        call.Db.Number("SELECT player FROM links WHERE provider = ?1 AND hash = ?2", provider, HashOf(token));
    if (owner && owner != call.Player) return {CustomIdOf(call, owner), LinkStatus::SwitchAccount};
    AddLink(call, provider, token);
    return {CustomIdOf(call, call.Player), LinkStatus::Linked};
}

std::string LinkGoogle(Call& call) { return ToJson(Link(call, "google", call.Payload)); }
std::string LinkFacebook(Call& call) { return ToJson(Link(call, "facebook", call.Payload)); }
std::string LinkApple(Call& call) { return ToJson(Link(call, "apple", call.Payload)); }

void AddMarks(Call& call, Metadata& profile)
{
    for (Rows rows = call.Db.Query("SELECT provider FROM links WHERE player = ?1", call.Player); rows.Next();)
    {
        const std::string provider = rows.Text(0);
        profile.insert_or_assign(provider + "_login", true);
        if (call.Settings.AcceptsStandInTokens)
            profile.insert_or_assign(provider + "_avatar", StandInPortraits::AddressOf(call, provider));
        profile.insert_or_assign("custom_id", CustomIdOf(call, call.Player));
    }
}
}  // namespace Server::Accounts
