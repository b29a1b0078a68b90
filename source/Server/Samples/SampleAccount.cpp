#include "Server/Samples/SampleAccount.h"
#include "Engine/Base/EnumNames.h"
#include "Engine/Data/Assets.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Events/EventRequests.h"
#include "Framework/Utility/LastLevel.h"
#include "Server/Competition/SoloTournaments.h"
#include "Server/Competition/TeamBattle.h"
#include "Server/Competition/TeamChest.h"
#include "Server/Player/Accounts.h"
#include "Server/Player/Documents.h"
#include "Server/Player/Events.h"
#include "Server/Player/Profiles.h"
#include "Server/Player/TestGroups.h"
#include "Server/Player/Wallets.h"
#include "Server/Samples/ComputerPlayers.h"
#include "Server/Social/Friends.h"
#include "Server/Social/Inventory.h"
#include "Server/Social/Members.h"
#include <algorithm>

namespace Server
{
namespace
{
template <class E> E ValueNamed(const std::string& name)
{
    auto found = std::ranges::find(EnumNames<E>, name);
    if (name.empty() || found == EnumNames<E>.end())
        throw BadData("a sample account names the unknown \"" + name + "\"");
    return E(found - EnumNames<E>.begin());
}

void RunWith(Procedure procedure, const Call& call, const auto& request)
{
    Call own = call.As(call.Player, ToJson(request));
    procedure(own);
}

// Plays them the way the game does, through the price of skipping; what that pays is replaced by the wallet later.
void PlayEvent(Call call, const std::string& id, int32_t levelsDone)
{
    const EventDef& event = call.Defs.EventsAt(call.Now).Events.at(id);
    JoinDTO join;
    join.Id = id;
    join.AliasId = event.AliasId;
    RunWith(Events::Join, call, join);
    for (int32_t level = 0; level < levelsDone; ++level)
    {
        const EventMissionDef& mission = event.Levels.at(level).Missions.at(0);
        Wallets::Grant(call, call.Player, {mission.SkipPrice});
        RunWith(Events::Skip, call, SkipEventDTO{id, level, mission.Id, call.Now - Day});
    }
}

void FillWallet(Call& call, const SampleAccount& account)
{
    call.Db.Run("DELETE FROM wallets WHERE player = ?1", call.Player);
    Wallets::Create(call, call.Player);
    StoredWallet wallet(call, call.Player);
    for (const auto& [id, amount] : account.Wallet) wallet.Set(id, amount);
    for (const auto& [id, hours] : account.HoursAgo) wallet.Set(id, int32_t(call.Now / 3600 - hours));
    wallet.Save();
}

// Takes the place of the newest member, so that the team keeps its size.
void TakeSeat(Call call, TeamId team, TeamRole role)
{
    if (role == TeamRole::JoinRequest) call.Now += ComputerPlayers::LongestOpen;
    else
        Members::Remove(
            call, call.Db.Number("SELECT player FROM members WHERE team = ?1 AND role = 2 ORDER BY since DESC", team));
    if (role == TeamRole::Leader) call.Db.Run("UPDATE members SET role = 1 WHERE team = ?1 AND role = 0", team);
    Members::Add(call, team, call.Player, role);

    int64_t request = call.Db.Number("SELECT min(id) FROM exchanges WHERE team = ?1", team);
    if (request && role != TeamRole::JoinRequest) ComputerPlayers::SendLife(call, Ids::Exchange(request));
}

void MeetPlayers(Call& call, const SampleAccount& account)
{
    auto nearest = call.Db.Numbers("SELECT id FROM computer_players JOIN players ON id = player"
                                   " ORDER BY abs(level - ?1), id",
        account.Wallet.contains(BankId::Level) ? account.Wallet.at(BankId::Level) : 0);
    size_t met = 0;
    auto next = [&] { return call.As(nearest.at(met++ * 4)); };  // every fourth, for levels that differ
    for (int32_t i = 0; i < account.Friends + account.RequestsReceived; ++i)
    {
        Call other = next();
        Friends::Add(other, call.Player);
        if (i < account.Friends) Friends::Add(call, other.Player);
    }
    Call later = call.As(call.Player);
    later.Now += ComputerPlayers::LongestOpen;
    for (int32_t i = 0; i < account.RequestsSent; ++i) Friends::Add(later, next().Player);
    for (int32_t i = 0; i < account.GiftLives; ++i)
    {
        Call sender = next();
        Inventory::Give(sender, call.Player, {BankId::Heart, 1});
    }
}

void Boost(Call& call, const Heat& heat, PlayerId player, int32_t score)
{
    Call own = call.As(player);
    heat.AddScore(own, score);
}

// The caller passes whoever holds that rank, and those above move up to stay ahead.
void FinishAtRank(Call& call, const Heat& heat, int32_t rank)
{
    auto others = heat.Scorers(call);
    heat.AddScore(call, others.at(rank - 1).Score + 1);
    for (int32_t above = 0; above < rank - 1; ++above) Boost(call, heat, others[above].Player, 2);
}

void FinishBattleAtRank(Call& call, const Heat& heat, int32_t rank)
{
    FinishAtRank(call, heat, 1);
    auto others = TeamBattle::Standings(call, heat);
    std::erase_if(others, [&](const auto& team) { return team.Members.Id == heat.Id; });
    heat.AddScore(call, std::max(0, others.at(rank - 1).Score + 1 - heat.Total(call)));
    for (int32_t above = 0; above < rank - 1; ++above)
    {
        const Heat& team = others[above].Members;
        Boost(call, team, team.Scorers(call).at(0).Player, std::max(0, heat.Total(call) + 1 - others[above].Score));
    }
}

void FinishTournament(Call& call, Tournament kind, int32_t rank)
{
    Period time = call.Defs.Periods.LastEnded(kind, call.Now);
    TeamId team = Members::Of(call, call.Player).Team;
    switch (kind)
    {
    case Tournament::Level: return FinishAtRank(call, LevelTournament::Enter(call, time), rank);
    case Tournament::League: return FinishAtRank(call, RoyalLeague::Enter(call, time), rank);
    case Tournament::TeamChest: return FinishAtRank(call, TeamChest::HeatOf(call, team, time), rank);
    case Tournament::TeamBattle: return FinishBattleAtRank(call, TeamBattle::HeatOf(call, team, time), rank);
    }
}
}  // namespace

std::shared_ptr<const SampleAccount> SampleAccount::Read(const Assets& assets, const std::string& name)
{
    std::string address = "server/samples/accounts/" + name;
    if (!assets.Has(address)) throw std::invalid_argument("there is no sample account " + name);
    auto account = std::make_shared<SampleAccount>();
    FromJson(*account, WithLastLevel(assets.ReadJson(address), assets), Reading(address + ".json", true));
    return account;
}

void SampleAccount::ApplyTo(Call call) const
{
    ChangeProfileDTO profile;
    profile.DisplayName = Name;
    if (!Avatar.empty()) profile.SetAvatar({.Avatar = Avatar});
    RunWith(Profiles::Change, call, profile);
    for (const auto& [id, levelsDone] : Events) PlayEvent(call, id, levelsDone);
    FillWallet(call, *this);

    for (const auto& [name, document] : Documents)
    {
        Call write = call.As(call.Player, Json(Json::Object{{"Value", document}}).Text());
        Documents::Set(write, name);
    }
    for (const auto& [test, group] : Tests) TestGroups::Place(call, test, group);
    for (const auto& [provider, outsideId] : Links) Accounts::AddLink(call, provider, outsideId);
    MeetPlayers(call, *this);

    TeamId team = call.Db.Number("SELECT id FROM teams WHERE name = ?1", Team);
    if (!Team.empty()) TakeSeat(call, team, ValueNamed<TeamRole>(Role));
    if (TeamChestScore)
        TeamChest::HeatOf(call, team, call.Defs.Periods.Latest(Tournament::TeamChest, call.Now))
            .AddScore(call, TeamChestScore);
    for (const auto& [kind, rank] : EndedRanks) FinishTournament(call, ValueNamed<Tournament>(kind), rank);
}

void SampleAccount::Fields(FieldList& f)
{
    f.FIELDS(Name, Avatar, Wallet, HoursAgo, Events, Documents, Tests, Links, Team, Role, Friends, RequestsReceived,
        RequestsSent, GiftLives, TeamChestScore, EndedRanks, Preferences);
}
}  // namespace Server
