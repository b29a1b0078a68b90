#include "Server/Competition/TeamChest.h"
#include "Engine/Base/ParseNumber.h"
#include "Framework/Prize/PendingPrizeDTO.h"
#include "Framework/Tournament/TournamentAnswers.h"
#include "Framework/Tournament/TournamentKeys.h"
#include "Server/Player/Wallets.h"
#include "Server/Social/Members.h"
#include "Server/Social/Teams.h"
#include <algorithm>

namespace Server::TeamChest
{
constexpr Tournament Kind = Tournament::TeamChest;
constexpr int ChestCount = 3;

// Larger teams need more stars. The row is fixed when the period is first met, so a goal never moves.
static int64_t ScoreRowFor(int64_t members) { return members <= 10 ? 0 : members <= 25 ? 1 : 2; }

static bool IsReached(Call& call, const Heat& heat, int64_t chest)
{
    if (!heat.IncludesCaller(call)) return false;
    const auto& rows = call.Defs.TeamChest.ScoreSteps;
    if (rows.empty()) return false;
    const auto& steps = rows[std::min(size_t(heat.Division), rows.size() - 1)].Steps;
    return chest < std::ssize(steps) && heat.Total(call) >= steps[chest];
}

// In any team: changing teams opens no chest a second time.
static bool IsOpened(Call& call, const Heat& heat, int64_t chest)
{
    return call.Db.Number("SELECT 1 FROM scores CROSS JOIN heats ON id = heat"
                          " WHERE player = ?1 AND kind = ?2 AND ends = ?3 AND chests >> ?4 & 1",
        call.Player, Kind, heat.Time.End, chest);
}

static void Open(Call& call, const Heat& heat, int64_t chest)
{
    const auto& prizes = call.Defs.TeamChest.Prizes;
    if (IsOpened(call, heat, chest) || chest >= std::ssize(prizes)) return;
    heat.AddScore(call, 0);
    call.Db.Run(
        "UPDATE scores SET chests = chests | (1 << ?3) WHERE heat = ?1 AND player = ?2", heat.Id, call.Player, chest);
    Wallets::Grant(call, call.Player, prizes[chest].Prizes.Items);
}

// Pays what an ended period still owes the caller, and answers the prize of the rank.
static std::vector<BankItem> Settle(Call& call, const Heat& heat)
{
    if (!heat.MarkClaimed(call)) return {};
    for (int chest = 0; chest < ChestCount; ++chest)
        if (IsReached(call, heat, chest)) Open(call, heat, chest);
    auto prize = PrizeOf(call.Defs.TeamChest.TopPlayerPrizes, heat.RankOfCaller(call));
    Wallets::Grant(call, call.Player, prize);
    return prize;
}

// The end of the latest period that the caller has claimed. One in the future is of a clock that was set back.
static int64_t LastClaimedEnd(Call& call)
{
    return call.Db.Number("SELECT max(ends) FROM scores CROSS JOIN heats ON id = heat"
                          " WHERE player = ?1 AND kind = ?2 AND claimed AND ends <= ?3",
        call.Player, Kind, call.Now);
}

// The oldest period that the caller took part in and has not claimed, else the latest.
static Heat ShownHeat(Call& call)
{
    TeamId team = Members::TeamOfCaller(call);
    for (auto heat = Heat::Unclaimed(call, Kind); heat && heat->Time.HasEnded(call.Now);)
    {
        // The game offers no period before the one that was claimed last. Such a one is paid without a show.
        if (heat->Team == team && LastClaimedEnd(call) < heat->Time.Start) return *heat;
        Settle(call, *heat);
        heat = Heat::Unclaimed(call, Kind);
    }
    return HeatOf(call, team, call.Defs.Periods.Latest(Kind, call.Now));
}

Heat HeatOf(Call& call, TeamId team, Period time)
{
    if (auto heat = Heat::OfTeam(call, Kind, time, team)) return *heat;
    return Heat::Create(call, Kind, time, team, ScoreRowFor(Members::Count(call, team)));
}

void Score(Call& call, TeamId team, int32_t stars)
{
    if (auto time = call.Defs.Periods.OfWin(Kind, call.Now, call.MadeAt()))
        HeatOf(call, team, *time).AddScore(call, stars);
}

std::string Get(Call& call)
{
    InTeamTournamentDTO answer;
    // The home page asks for everybody, so having no team is no fault.
    if (!Members::Of(call, call.Player).IsMember())
    {
        Period time = call.Defs.Periods.Latest(Kind, call.Now);
        answer.StartTs = time.Start;
        answer.EndTs = time.End;
        answer.ChestsState.resize(ChestCount);
        return ToJson(answer);
    }
    Heat heat = ShownHeat(call);
    answer.Id = Ids::Heat(heat.Id);
    answer.StartTs = heat.Time.Start;
    answer.EndTs = heat.Time.End;
    answer.RecordsDto = PageOf(call, heat.Scorers(call));
    answer.Score = heat.Total(call);
    answer.MaxScore = int32_t(heat.Division);  // the game reads the row of scores from this
    answer.TeamData = Teams::WithMembers(call, heat.Team, TeamRole::Member);
    const bool isTooLate = !heat.IncludesCaller(call);  // nothing is left to open or to claim
    for (int chest = 0; chest < ChestCount; ++chest)
        answer.ChestsState.push_back(isTooLate || IsOpened(call, heat, chest));
    answer.ChestsState.push_back(isTooLate || heat.ClaimTime(call));
    return ToJson(answer);
}

std::string OpenChest(Call& call)
{
    int64_t chest = ParseNumber(call.Payload).value_or(-1);
    if (chest < 0 || chest >= ChestCount) throw Refusal::BadInput("the chest is 0, 1 or 2");
    Heat heat = ShownHeat(call);
    if (!IsReached(call, heat, chest)) throw Refusal::Conflict("the team has not reached that chest");
    Open(call, heat, chest);
    return {};
}

std::string Claim(Call& call)
{
    auto heat = Heat::Find(call, Ids::Heat.Parse(call.Payload));
    if (!heat || heat->Kind != Kind || heat->Team != Members::TeamOfCaller(call))
        throw Refusal::NotFound("that is no tournament of the caller's team");
    if (!heat->ClaimTime(call) && heat->Id != ShownHeat(call).Id)
        throw Refusal::Conflict("the caller took no part in that tournament");
    auto prize = Settle(call, *heat);
    return prize.empty() ? "" : ToJson(PendingPrizeDTO{Ids::Heat(heat->Id), {prize}});
}

void AddMarks(Call& call, Metadata& profile)
{
    const int64_t claimed = LastClaimedEnd(call);
    if (claimed) profile.Add(ProfileMark::ChestFinished, claimed + 1);  // a later time would hide the next period
    if (!Members::Of(call, call.Player).IsMember()) return;  // an old period would hide the next from who left a team
    if (auto heat = Heat::Unclaimed(call, Kind)) return profile.Add(ProfileMark::ChestEnd, heat->Time.End);

    // A member who has won nothing takes part all the same, in the chests that the team has reached.
    const Period latest = call.Defs.Periods.Latest(Kind, call.Now);
    if (claimed < latest.Start && !Members::HasJoinedSince(call, latest.End))
        profile.Add(ProfileMark::ChestEnd, latest.End);
}
}  // namespace Server::TeamChest
