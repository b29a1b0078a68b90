/*
 * Runs the two solo tournaments on top of Heat, each with its own rules for entering and prizes.
 * Score finds the heat that a win belongs to, or enters the latest period, and adds to it. Get and
 * AddMarks work from the oldest unclaimed heat, so an ended one stays in front until Claim marks
 * it. Both claims go through OwnHeatIn, which checks the id that the game sent, and then
 * ClaimRank, which pays.
 */
#include "Server/Competition/SoloTournaments.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Prize/PendingPrizeDTO.h"
#include "Framework/Tournament/TournamentAnswers.h"
#include "Framework/Tournament/TournamentKeys.h"
#include "Server/Player/Players.h"
#include "Server/Player/Wallets.h"
#include <algorithm>

namespace Server
{
// A win counts for the period in which it was made, until that is claimed; else for the one that runs. The game shows
// the earlier one until its claim, and then the next.
static std::optional<Heat> HeatOfWin(Call& call, Tournament kind)
{
    // For a period from 100 to 200, a win made at 190 but received at 210 still counts there if
    // the heat is unclaimed. One made at 205 gives nullopt, and Score enters the latest period.
    auto own = Heat::Unclaimed(call, kind);
    return own && own->Time.IsRunning(call.MadeAt()) ? own : std::nullopt;
}

static Heat OwnHeatIn(Call& call, Tournament kind)
{
    auto heat = Heat::Find(call, Ids::Heat.Parse(call.Payload));
    if (!heat || heat->Kind != kind ||
        !call.Db.Number("SELECT 1 FROM scores WHERE heat = ?1 AND player = ?2", heat->Id, call.Player))
        throw Refusal::NotFound("the caller took no part in that tournament");
    return *heat;
}

// The first three also get a trophy, which their profile counts: "StarCup_1" for a first place.
static std::string ClaimRank(Call& call, const Heat& heat, const std::vector<BankItemList>& prizes, const char* trophy)
{
    // Marking comes first: it refuses while the period runs, and its false on a repeated claim
    // stops a second payment. The row it may add has a score of 0 and so changes no rank.
    if (!heat.MarkClaimed(call)) return {};
    int32_t rank = heat.RankOfCaller(call);
    if (rank >= 1 && rank <= 3) Wallets::Grant(call, call.Player, {{Format("{0}_{1}", trophy, rank), 1}});
    auto prize = PrizeOf(prizes, rank);
    if (prize.empty()) return {};
    Wallets::Grant(call, call.Player, prize);
    return ToJson(PendingPrizeDTO{Ids::Heat(heat.Id), {prize}});
}

Heat LevelTournament::Enter(Call& call, Period time)
{
    const auto& def = call.Defs.LevelTournament;
    // With 20 levels per segment, level 57 falls in segment 2. The max prevents a division by
    // zero. Who levels up during the period stays put, since Heat::Enter first looks for a heat
    // the caller already has.
    int32_t segment = Players::LevelOf(call, call.Player) / std::max(def.LevelsPerSegment(), 1);
    return Heat::Enter(call, Tournament::Level, time, segment, def.PlayersCount(), def.UnlockLevel());
}

void LevelTournament::Score(Call& call, int32_t starCups)
{
    auto heat = HeatOfWin(call, Tournament::Level);
    if (!heat) heat = Enter(call, call.Defs.Periods.Latest(Tournament::Level, call.Now));
    heat->AddScore(call, starCups);
}

std::string LevelTournament::Get(Call& call)
{
    LevelTournamentDTO answer;
    // Looking does not enter anybody here. Without a heat the answer has an empty list and the end
    // of the latest period.
    auto heat = Heat::Unclaimed(call, Tournament::Level);
    answer.EndTs = (heat ? heat->Time : call.Defs.Periods.Latest(Tournament::Level, call.Now)).End;
    answer.Id = Ids::Heat(heat ? heat->Id : 0);
    answer.RecordsDto = PageOf(call, heat ? heat->Standings(call) : std::vector<Standing>());
    return ToJson(answer);
}

std::string LevelTournament::Claim(Call& call)
{
    return ClaimRank(call, OwnHeatIn(call, Tournament::Level), call.Defs.LevelTournament.Prizes(), BankId::StarCup);
}

void LevelTournament::AddMarks(Call& call, Metadata& profile)
{
    auto heat = Heat::Unclaimed(call, Tournament::Level);
    if (!heat) return;
    profile.Add(ProfileMark::LevelId, Ids::Heat(heat->Id));
    profile.Add(ProfileMark::LevelEnd, heat->Time.End);
}

// The two lists of prizes take turns.
static int32_t PrizeTypeOf(Period league) { return int32_t(1 + league.End / (league.End - league.Start) % 2); }

Heat RoyalLeague::Enter(Call& call, Period time)
{
    return Heat::Enter(
        call, Tournament::League, time, 0, call.Defs.League.PlayersCount(), call.Defs.Periods.LeagueUnlockLevel());
}

void RoyalLeague::Score(Call& call, int32_t crowns)
{
    auto heat = HeatOfWin(call, Tournament::League);
    if (!heat) heat = Enter(call, call.Defs.Periods.Latest(Tournament::League, call.Now));
    heat->AddScore(call, crowns);
}

std::string RoyalLeague::Get(Call& call)
{
    RoyalLeagueDTO answer;
    answer.UnlockLevel = call.Defs.Periods.LeagueUnlockLevel();
    answer.MaxLevel = call.Defs.Levels.MaxLevel;

    Period time = call.Defs.Periods.Latest(Tournament::League, call.Now);
    auto heat = Heat::Unclaimed(call, Tournament::League);
    // Unlike the level tournament, looking is enough to enter, once the level is reached.
    if (!heat && Players::LevelOf(call, call.Player) >= answer.UnlockLevel) heat = Enter(call, time);
    // The end and the prize type must be those of the heat shown, which may be older than the
    // latest period.
    if (heat) time = heat->Time;
    answer.Id = Ids::Heat(heat ? heat->Id : 0);
    answer.RecordsDto = PageOf(call, heat ? heat->Standings(call) : std::vector<Standing>());
    answer.EndTs = time.End;
    answer.PrizeType = PrizeTypeOf(time);
    return ToJson(answer);
}

std::string RoyalLeague::Claim(Call& call)
{
    Heat heat = OwnHeatIn(call, Tournament::League);
    const auto& def = call.Defs.League;
    // The type comes from the heat's own period, so a late claim pays the list that Get announced.
    // With a length of 7, an end of 70 gives 1 + 10 % 2 = 1, and an end of 77 gives 1 + 11 % 2 =
    // 2.
    return ClaimRank(call, heat, PrizeTypeOf(heat.Time) == 2 ? def.Prizes2() : def.Prizes1(), "Chefpion");
}

void RoyalLeague::AddMarks(Call& call, Metadata& profile)
{
    auto heat = Heat::Unclaimed(call, Tournament::League);
    if (!heat) return;
    profile.Add(ProfileMark::LeagueId, Ids::Heat(heat->Id));
    profile.Add(ProfileMark::LeagueEnd, heat->Time.End);
}
}  // namespace Server
