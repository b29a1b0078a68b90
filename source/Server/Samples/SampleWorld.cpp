#include "Server/Samples/SampleWorld.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Random.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Teams/TeamRequests.h"
#include "Server/Player/Players.h"
#include "Server/Player/Wallets.h"
#include "Server/Social/Chat.h"
#include "Server/Social/Members.h"
#include "Server/Social/Teams.h"
#include <algorithm>

namespace Server
{
namespace
{
constexpr int64_t Minute = 60, Hour = 3600;
constexpr int32_t LevelsToGain = 8;  // by a computer player, in its whole life

class WorldBuilder
{
public:
    WorldBuilder(const SampleWorld& world, Call& call) : _world(world), _call(call), _random(world.Seed) {}
    void AddPlayers();
    void AddTeam(const SampleTeam& team);

private:
    Call At(PlayerId player, int64_t secondsAgo) const;
    int32_t LevelFor(int32_t place, int32_t count) const;
    void AddPlayer(const std::string& language, const std::string& name, int32_t level, bool hasPass);
    std::vector<BankItem> CountersFor(int32_t level);
    PlayerId TakeFreePlayer(int32_t leastLevel = 0);
    void AddLifeRequests(const SampleTeam& team, const std::vector<PlayerId>& members);
    void AddChat(TeamId team, const std::vector<SampleMessage>& chat, const std::vector<PlayerId>& members);
    int64_t PassEnd() const;

    const SampleWorld& _world;
    Call& _call;
    Random _random;
    std::vector<std::pair<PlayerId, int32_t>> _free;  // who could be in a team, with their levels
};

Call WorldBuilder::At(PlayerId player, int64_t secondsAgo) const
{
    Call call = _call.As(player);
    call.Now -= secondsAgo;
    return call;
}

int64_t WorldBuilder::PassEnd() const  // that of the month
{
    using namespace std::chrono;
    year_month_day today(floor<days>(sys_seconds(seconds(_call.Now))));
    return sys_seconds(sys_days((today.year() / today.month() + months(1)) / 1)).time_since_epoch().count();
}

// Beginners, then the others, each spread evenly over their levels; then the champions.
int32_t WorldBuilder::LevelFor(int32_t place, int32_t count) const
{
    int32_t lastLevel = _call.Defs.Levels.MaxLevel, others = count - _world.Beginners - _world.Champions;
    if (place < _world.Beginners) return place * _world.TeamLevel / _world.Beginners;
    return std::min(lastLevel, _world.TeamLevel + (place - _world.Beginners) * (lastLevel - _world.TeamLevel) / others);
}

std::vector<BankItem> WorldBuilder::CountersFor(int32_t level)
{
    int32_t crowns = level == _call.Defs.Levels.MaxLevel ? _random.Next(1, 30) : 0;
    int32_t cups = std::max(0, level - _call.Defs.LevelTournament.UnlockLevel()) * 3 / 2;
    int32_t helps = std::max(0, level - _world.TeamLevel);
    return {{BankId::Level, level}, {BankId::Crown, crowns}, {BankId::ProfileCrown, crowns}, {"TotalCrown", crowns},
        {"MaxCrown", crowns}, {"FirstTryWin", level * _random.Next(45, 75) / 100},
        {"WinStreak", _random.Next(0, level / 5 + 1)}, {"TotalStarCup", cups},
        {"MaxStarCup", std::min(cups, _random.Next(6, 21))}, {"PlayTime", (level + crowns) * _random.Next(120, 260)},
        {"HelpsMade", _random.Next(0, helps + 1)}, {"HelpsReceived", _random.Next(0, helps + 1)}};
}

void WorldBuilder::AddPlayer(const std::string& language, const std::string& name, int32_t level, bool hasPass)
{
    Call joining = At(0, (level + 1) * Day + _random.Next(0, int(10 * Day)));
    PlayerId player = Players::Create(joining, _random.Pick(_world.Locations));
    AvatarData avatar{.Avatar = _random.Pick(_world.Avatars),
        .Style = hasPass ? Style::Shiny : Style::Normal,
        .StyleExpireTs = hasPass ? int32_t(PassEnd() / Hour) : 0};
    _call.Db.Run("UPDATE players SET display_name = ?2, language = ?3, avatar = ?4, last_win = ?5 WHERE id = ?1",
        player, name, language, avatar.ToString(), _call.Now - _random.Next(0, int(9 * Day)));
    Wallets::Grant(_call, player, CountersFor(level));
    ComputerPlayers::Add(_call, player, std::min(level + LevelsToGain, _call.Defs.Levels.MaxLevel - 1));
    if (level >= _world.TeamLevel) _free.emplace_back(player, level);
}

void WorldBuilder::AddPlayers()
{
    std::vector<std::pair<std::string, std::string>> people;
    for (const auto& [language, names] : _world.Names)
        for (const std::string& name : names) people.emplace_back(language, name);
    _random.Shuffle(people);

    auto count = int32_t(people.size());
    for (int32_t place = 0; place < count; ++place)
    {
        int32_t fromTop = count - 1 - place;
        bool hasPass = fromTop % 6 == 1 && fromTop / 6 < _world.PassHolders;
        AddPlayer(people[place].first, people[place].second, LevelFor(place, count), hasPass);
    }
    _random.Shuffle(_free);
}

PlayerId WorldBuilder::TakeFreePlayer(int32_t leastLevel)
{
    auto found = std::ranges::find_if(_free, [&](const auto& free) { return free.second >= leastLevel; });
    if (found == _free.end()) throw BadData("the sample world has too few players for its teams");
    PlayerId player = found->first;
    _free.erase(found);
    return player;
}

// Only champions join a team with a required level: so nobody changes teams when the road grows.
void WorldBuilder::AddTeam(const SampleTeam& team)
{
    const int32_t leastLevel = team.RequiredLevel > 0 ? _call.Defs.Levels.MaxLevel : 0;
    std::vector<PlayerId> members;
    while (std::ssize(members) < team.Size) members.push_back(TakeFreePlayer(leastLevel));

    Call founding = At(members.at(0), 20 * Day);
    founding.Payload = ToJson(CreateTeamDTO{
        team.Logo, team.Name, team.Description, team.IsClosed ? TeamType::Closed : TeamType::Open, team.RequiredLevel});
    Teams::Create(founding);
    TeamId id = Members::Of(_call, members[0]).Team;
    for (size_t place = 1; place < members.size(); ++place)
    {
        founding.Now += Hour;
        Members::Add(founding, id, members[place], place == 1 && team.Size > 3 ? TeamRole::CoLeader : TeamRole::Member);
    }
    for (int32_t i = 0; i < team.JoinRequests; ++i) Members::Add(_call, id, TakeFreePlayer(), TeamRole::JoinRequest);
    // A larger team has a member who never scores.
    if (team.Size >= 8) _call.Db.Run("UPDATE computer_players SET competes = 0 WHERE player = ?1", members.end()[-2]);

    AddChat(id, team.Chat, members);
    AddLifeRequests(team, members);
}

void WorldBuilder::AddLifeRequests(const SampleTeam& team, const std::vector<PlayerId>& members)
{
    for (size_t i = 0; i < team.LifeRequests.size(); ++i)
    {
        Call asker = At(members.at(2 + i), (50 - 15 * int64_t(i)) * Minute);
        std::string request = ComputerPlayers::AskForLives(asker);
        for (int32_t life = 0; life < team.LifeRequests[i]; ++life)
        {
            Call helper = asker.As(members.at(2 + team.LifeRequests.size() + life));
            ComputerPlayers::SendLife(helper, request);
        }
    }
}

void WorldBuilder::AddChat(TeamId team, const std::vector<SampleMessage>& chat, const std::vector<PlayerId>& members)
{
    std::map<int32_t, PlayerId> former;
    auto playerAt = [&](int32_t place) {
        if (place < 0 && !former.contains(place)) former[place] = TakeFreePlayer();
        return place < 0 ? former[place] : members.at(place);
    };
    int64_t secondsAgo = Hour + std::ssize(chat) * 40 * Minute;
    for (const SampleMessage& message : chat)
    {
        secondsAgo -= 40 * Minute;
        Call sender = At(playerAt(message.By), secondsAgo + _random.Next(0, int(35 * Minute)));
        auto write = [&](const std::string& content) { return Chat::Write(sender, team, content); };
        auto saying = [&](ChatMessageType type, std::string content) {
            return ComputerPlayers::ChatContent(sender, type, std::move(content));
        };
        using ComputerPlayers::EventContent;
        if (message.Joins) write(EventContent(sender, GroupMessageType::UserJoined));
        else if (message.Leaves) write(EventContent(sender, GroupMessageType::UserLeft));
        else if (message.Kicks)
            write(EventContent(
                sender, GroupMessageType::UserKicked, Players::ShownNameOf(_call, playerAt(*message.Kicks))));
        else if (message.BuysPass) write(saying(ChatMessageType::ZestlePassActivation, std::to_string(PassEnd())));
        else if (message.Sticker) write(saying(ChatMessageType::Sticker, std::to_string(*message.Sticker)));
        else
        {
            std::string id = write(saying(ChatMessageType::TextMessage, message.Text));
            if (message.IsRemoved) Chat::Remove(sender, team, id);
            if (!message.EditedTo.empty())
                Chat::Update(sender, team, id, saying(ChatMessageType::TextMessage, message.EditedTo));
        }
    }
}
}  // namespace

std::unique_ptr<const SampleWorld> SampleWorld::Read(const Assets& assets)
{
    auto world = std::make_unique<SampleWorld>();
    FromJson(*world, assets.ReadJson("server/samples/world"), Reading("server/samples/world.json", true));
    return world;
}

void SampleWorld::Create(Call& call) const
{
    WorldBuilder builder(*this, call);
    builder.AddPlayers();
    for (const SampleTeam& team : Teams) builder.AddTeam(team);
    LinkedAccount.ApplyTo(call.As(Players::Create(call, call.Settings.Location)));
}

void SampleMessage::Fields(FieldList& f)
{
    f.FIELDS(By, Text, EditedTo, IsRemoved, Sticker, Kicks, Joins, Leaves, BuysPass);
}

void SampleTeam::Fields(FieldList& f)
{
    f.FIELDS(Name, Description, Logo, Size, RequiredLevel, JoinRequests, IsClosed, LifeRequests, Chat);
}

void SampleWorld::Fields(FieldList& f)
{
    f.FIELDS(Seed, Names, StockPhrases, Locations, Avatars, Champions, Beginners, PassHolders, TeamLevel, Teams,
        LinkedAccount);
}
}  // namespace Server
