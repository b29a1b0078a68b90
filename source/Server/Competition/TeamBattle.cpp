#include "Server/Competition/TeamBattle.h"
#include "Framework/Tournament/TournamentAnswers.h"
#include "Framework/Tournament/TournamentKeys.h"
#include "Server/Competition/Rankings.h"
#include "Server/Player/Wallets.h"
#include "Server/Social/Members.h"
#include "Server/Social/Teams.h"
#include <algorithm>

namespace Server::TeamBattle
{
constexpr Tournament Kind = Tournament::TeamBattle;

static std::vector<int64_t> HeatsOfDivision(Call& call, Period time, int64_t division)
{
    return call.Db.Numbers("SELECT heats.id FROM heats JOIN teams ON teams.id = team"
                           " WHERE kind = ?1 AND ends = ?2 AND division = ?3 ORDER BY heats.id",
        Kind, time.End, division);
}

// A new division is filled with the teams of computer players that have no battle yet, the nearest in size first.
static void InviteComputerTeams(Call& call, const Heat& first)
{
    auto teams = call.Db.Numbers(
        "SELECT DISTINCT teams.id FROM computer_players JOIN members USING (player) JOIN teams ON teams.id = team"
        " WHERE role = 0 AND NOT EXISTS (SELECT 1 FROM heats WHERE kind = ?1 AND ends = ?2 AND heats.team = teams.id)"
        " ORDER BY abs(size - ?3), teams.id LIMIT ?4",
        Kind, first.Time.End, Members::Count(call, first.Team), std::max(call.Defs.TeamBattle.TeamsCount - 1, 0));
    for (TeamId team : teams) Heat::Create(call, Kind, first.Time, team, first.Division);
}

Heat HeatOf(Call& call, TeamId team, Period time)
{
    if (auto heat = Heat::OfTeam(call, Kind, time, team)) return *heat;
    int64_t last = call.Db.Number("SELECT max(division) FROM heats WHERE kind = ?1 AND ends = ?2", Kind, time.End);
    // A team that looks only after the end must not change the ranks of those who fought.
    bool hasRoom = last && !time.HasEnded(call.Now) &&
                   std::ssize(HeatsOfDivision(call, time, last)) < call.Defs.TeamBattle.TeamsCount;
    Heat heat = Heat::Create(call, Kind, time, team, hasRoom ? last : last + 1);
    if (!hasRoom) InviteComputerTeams(call, heat);
    return heat;
}

std::vector<TeamStanding> Standings(Call& call, const Heat& heat)
{
    std::vector<TeamStanding> standings;
    for (int64_t id : HeatsOfDivision(call, heat.Time, heat.Division))
    {
        Heat members = Heat::Find(call, id).value();
        standings.push_back({members, members.Total(call)});
    }
    std::ranges::stable_sort(standings, std::greater(), &TeamStanding::Score);
    return standings;
}

static int32_t RankOfTeam(Call& call, const Heat& heat)
{
    auto standings = Standings(call, heat);
    auto own = std::ranges::find_if(standings, [&](const TeamStanding& team) { return team.Members.Id == heat.Id; });
    return own->Score > 0 ? int32_t(own - standings.begin()) + 1 : 0;
}

static void Pay(Call& call, const Heat& heat)
{
    if (!heat.MarkClaimed(call)) return;
    const auto& def = call.Defs.TeamBattle;
    if (heat.IncludesCaller(call))
        Wallets::Grant(call, call.Player, PrizeOf(def.TopTeamPrizes, RankOfTeam(call, heat)));
    Wallets::Grant(call, call.Player, PrizeOf(def.TopPlayerPrizes, heat.RankOfCaller(call)));
}

// The game offers only the battle that ended last, and only with the team that the caller is in now. What they have won
// before, or with a former team, is paid without a show.
static void PayWhatIsNotOffered(Call& call, TeamId team)
{
    const Period last = call.Defs.Periods.LastEnded(Kind, call.Now);
    const auto offered = Heat::OfTeam(call, Kind, last, team);
    const int64_t offeredEnd = offered && offered->IncludesCaller(call) ? last.End : 0;
    for (auto won = Heat::Unclaimed(call, Kind); won && won->Time.HasEnded(call.Now) && won->Time.End != offeredEnd;
         won = Heat::Unclaimed(call, Kind))
        Pay(call, *won);
}

// The battle that ended last, while the caller has scored in it and not claimed; else the latest.
static Heat ShownHeat(Call& call)
{
    TeamId team = Members::TeamOfCaller(call);
    PayWhatIsNotOffered(call, team);
    auto ended = Heat::OfTeam(call, Kind, call.Defs.Periods.LastEnded(Kind, call.Now), team);
    if (ended && ended->RankOfCaller(call) && !ended->ClaimTime(call)) return *ended;
    return HeatOf(call, team, call.Defs.Periods.Latest(Kind, call.Now));
}

static std::string Describe(Call& call, const Heat& heat)
{
    TeamsTournamentDTO answer;
    answer.Id = Ids::Heat(heat.Id);
    answer.StartTs = heat.Time.Start;
    answer.EndTs = heat.Time.End;
    answer.Score = heat.Total(call);
    const bool isTooLate = !heat.IncludesCaller(call);  // nothing is left to claim
    answer.LastClaimTs = isTooLate ? heat.Time.End : heat.ClaimTime(call);
    answer.UserRecords = PageOf(call, heat.Scorers(call));
    answer.TeamData = Teams::WithMembers(call, heat.Team, TeamRole::Member);

    std::vector<TeamLeaderboardRecord> teams;
    for (const TeamStanding& standing : Standings(call, heat))
    {
        teams.push_back(Rankings::TeamRow(call, standing.Members.Team, int32_t(teams.size()) + 1));
        teams.back().Score = standing.Score;
    }
    answer.TeamRecords = TeamLeaderboardRecordsDTO{.Records = std::move(teams)};
    return ToJson(answer);
}

void Score(Call& call, TeamId team, int32_t stars)
{
    if (auto time = call.Defs.Periods.OfWin(Kind, call.Now, call.MadeAt()))
        HeatOf(call, team, *time).AddScore(call, stars);
}

std::string Get(Call& call) { return Describe(call, ShownHeat(call)); }

std::string Claim(Call& call)
{
    // Always the one that has ended, also when a repeated claim finds the next one running: the game takes the
    // prizes that it shows from the ranks in this answer.
    const TeamId team = Members::TeamOfCaller(call);
    PayWhatIsNotOffered(call, team);
    Heat heat = HeatOf(call, team, call.Defs.Periods.LastEnded(Kind, call.Now));
    Pay(call, heat);
    return Describe(call, heat);
}

void AddMarks(Call& call, Metadata& profile)
{
    // Just after the end, whenever the claim came: a later time would hide the battle that was running by then.
    int64_t end = call.Db.Number(
        "SELECT max(ends) FROM scores CROSS JOIN heats ON id = heat WHERE player = ?1 AND kind = ?2 AND claimed",
        call.Player, Kind);
    if (end) profile.Add(ProfileMark::BattleFinished, end + 1);
}
}  // namespace Server::TeamBattle
