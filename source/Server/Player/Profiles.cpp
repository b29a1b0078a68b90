#include "Server/Player/Profiles.h"
#include "Framework/Network/Protocol.h"
#include "Framework/Utility/CleanName.h"
#include "Server/Competition/SoloTournaments.h"
#include "Server/Competition/TeamBattle.h"
#include "Server/Competition/TeamChest.h"
#include "Server/Player/Accounts.h"
#include "Server/Player/Players.h"
#include "Server/Social/Exchanges.h"
#include <algorithm>

namespace Server::Profiles
{
constexpr size_t LongestName = 40, LongestPictureId = 64, LongestAddress = 1024;
constexpr int32_t MostFound = 50;
constexpr int64_t MostSearched = 10'000;  // the latest: everybody else waits while all names are compared

static std::string AnswerWith(Call& call, PlayerId player)
{
    UserProfile profile = Players::ProfileOf(call, player);
    // The game notes these in its own copy too, but a read replaces that whole.
    if (player == call.Player)
        for (auto addMarks : {Accounts::AddMarks, Exchanges::AddMarks, LevelTournament::AddMarks, RoyalLeague::AddMarks,
                 TeamChest::AddMarks, TeamBattle::AddMarks})
            addMarks(call, profile.Metadata);
    return R"({"Profile":)" + ToJson(profile) + "}";
}

std::string Get(Call& call)
{
    return AnswerWith(call, call.Payload.empty() ? call.Player : Players::WithId(call, call.Payload));
}

std::string GetByUsername(Call& call) { return AnswerWith(call, Players::WithUsername(call, call.Payload)); }

static void ChangeAvatar(Call& call, AvatarData avatar)
{
    if (avatar.Type != AvatarType::Image && avatar.Type != AvatarType::URL)
        throw Refusal::BadInput("an avatar is one of the game's own or a picture with an address");
    std::string address = avatar.Type == AvatarType::URL ? std::exchange(avatar.Avatar, "") : "";
    LimitLength(address, LongestAddress, "the address of the picture");
    LimitLength(avatar.Avatar, LongestPictureId, "the avatar");
    LimitLength(avatar.Badge, LongestPictureId, "the badge");
    call.Db.Run(
        "UPDATE players SET avatar = ?2, avatar_url = ?3 WHERE id = ?1", call.Player, avatar.ToString(), address);
}

std::string Change(Call& call)
{
    auto request = call.Read<ChangeProfileDTO>();
    if (request.DisplayName)
    {
        LimitLength(*request.DisplayName, LongestName, "the name");
        call.Db.Run("UPDATE players SET display_name = ?2 WHERE id = ?1", call.Player, CleanName(*request.DisplayName));
    }
    if (const Json fields = call.Read<Json>(); fields["Avatar"].IsText()) ChangeAvatar(call, request.Avatar());
    return {};
}

std::string Search(Call& call)
{
    auto request = call.Read<SearchUsersDTO>();
    std::string pattern = request.SearchPattern.value_or("");
    LimitLength(pattern, LongestName + 2, "the pattern");
    auto found = call.Db.Numbers("SELECT id FROM players WHERE id > (SELECT max(id) FROM players) - ?3 AND"
                                 " (instr(username, lower(trim(?1, '%')))"
                                 " OR instr(lower(display_name), lower(trim(?1, '%')))) LIMIT ?2",
        pattern, request.Limit > 0 ? std::min(request.Limit, MostFound) : MostFound, MostSearched);
    UserHeadersDTO answer;
    for (PlayerId player : found) answer.Users.push_back(Players::HeaderOf(call, player));
    return ToJson(answer);
}

void SetTimeZone(Call& call)
{
    std::string zone = call.Read<AccountUpdate>().Timezone;
    LimitLength(zone, 16, "the time zone");
    call.Db.Run("UPDATE players SET time_zone = ?2 WHERE id = ?1", call.Player, zone);
}
}  // namespace Server::Profiles
