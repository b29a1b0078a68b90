#include "Server/Player/Players.h"
#include "Framework/Bank/WalletRules.h"
#include "Server/Calls/Sockets.h"
#include "Server/Player/StandInPortraits.h"
#include "Server/Player/Wallets.h"

namespace Server::Players
{
// Friends type it, so it can be spoken: "bamiko42".
static std::string UsernameFrom(uint64_t random)
{
    constexpr std::string_view Consonants = "bdfghjkmnprstvz", Vowels = "aeiou", Digits = "23456789";
    std::string name;
    for (std::string_view letters : {Consonants, Vowels, Consonants, Vowels, Consonants, Vowels, Digits, Digits})
    {
        name += letters[random % letters.size()];
        random /= letters.size();
    }
    return name;
}

PlayerId Create(Call& call, const std::string& location)
{
    PlayerId player = call.Db.Number("SELECT max(id) FROM players") + 1;
    for (int64_t attempt = 0;; ++attempt)
        if (call.Db.Run("INSERT OR IGNORE INTO players (id, username, location, joined) VALUES (?1, ?2, ?3, ?4)",
                player, UsernameFrom(Scramble(player, attempt)), location, call.Now))
            break;
    Wallets::Create(call, player);
    return player;
}

static PlayerId Existing(PlayerId player)
{
    if (!player) throw Refusal::NotFound("there is no such player", "FaultNoSuchPlayer");
    return player;
}

PlayerId WithId(Call& call, std::string_view id)
{
    return Existing(call.Db.Number("SELECT id FROM players WHERE id = ?1", Ids::Player.Parse(id)));
}

PlayerId WithUsername(Call& call, std::string_view username)
{
    return Existing(call.Db.Number("SELECT id FROM players WHERE username = lower(trim(?1))", username));
}

std::string UsernameOf(Call& call, PlayerId player)
{
    return call.Db.Text("SELECT username FROM players WHERE id = ?1", player);
}

std::string ShownNameOf(Call& call, PlayerId player)
{
    return call.Db.Text("SELECT iif(display_name = '', username, display_name) FROM players WHERE id = ?1", player);
}

int32_t LevelOf(Call& call, PlayerId player)
{
    return int32_t(call.Db.Number("SELECT level FROM players WHERE id = ?1", player));
}

UserHeader HeaderOf(Call& call, PlayerId player)
{
    Rows row = call.Db.Query(
        "SELECT username, display_name, players.language, players.location, avatar, avatar_url, joined,"
        " team, name, logo"
        " FROM players LEFT JOIN members ON player = players.id AND role < 3 LEFT JOIN teams ON teams.id = team"
        " WHERE players.id = ?1",
        player);
    row.Next();
    UserHeader header;
    header.Id = Ids::Player(player);
    header.Username = row.Text(0);
    header.DisplayName = row.Text(1);
    header.LangTag = row.Text(2);
    header.Location = row.Text(3);
    if (std::string avatar = row.Text(4); !avatar.empty()) header.SetAvatar(AvatarData::FromString(avatar, header.Id));
    header.AvatarURL = StandInPortraits::AddressFor(call, row.Text(5));
    header.JoinDate = row.Number(6);
    header.IsOnline = call.Realtime.IsOnline(player);
    if (TeamId team = row.Number(7))
        header.Metadata = {{"TeamId", Ids::Team(team)}, {"TeamName", row.Text(8)}, {"TeamAvatar", row.Text(9)}};
    return header;
}

UserProfile ProfileOf(Call& call, PlayerId player)
{
    UserProfile profile;
    static_cast<UserHeader&>(profile) = HeaderOf(call, player);
    profile.EdgeCount = int32_t(call.Db.Number("SELECT count(*) FROM friends WHERE player = ?1 AND state = 0", player));
    profile.Collectibles = WalletRules::Collectibles(StoredWallet(call, player), call.Defs.Bank);
    return profile;
}
}  // namespace Server::Players
