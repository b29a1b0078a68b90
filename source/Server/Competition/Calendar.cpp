#include "Server/Competition/Calendar.h"
#include "Engine/Data/Assets.h"
#include "Framework/Tournament/TournamentTimes.h"

namespace Server
{
static WeeklyPeriod FirstWeekOf(const Json& clock) { return {clock["StartTs"].AsWhole(), clock["EndTs"].AsWhole()}; }

static Period LatestOf(WeeklyPeriod weekly, int64_t now)
{
    int64_t length = weekly.EndTs - weekly.StartTs, end = weekly.GetCurrentEndTs(now);
    return {end - length, end};
}

Calendar::Calendar(const Assets& assets)
    : _levelClock(assets.ReadJson("definitions/tournament_time")),
      _leagueClock(assets.ReadJson("definitions/royal_league_time")),
      _teamChest(FirstWeekOf(assets.ReadJson("definitions/in_team_tournament_time"))),
      _teamBattle(FirstWeekOf(assets.ReadJson("definitions/teams_tournament_time"))),
      _leagueUnlockLevel(int32_t(_leagueClock["UnlockLevel"].AsWhole()))
{}

Period Calendar::Latest(Tournament tournament, int64_t now) const
{
    if (tournament == Tournament::TeamChest) return LatestOf(_teamChest, now);
    if (tournament == Tournament::TeamBattle) return LatestOf(_teamBattle, now);
    // These two clocks only move forward, so each question gets a fresh one.
    if (tournament == Tournament::League)
    {
        RoyalLeagueTime clock;
        FromJson(clock, _leagueClock);
        int64_t end = clock.GetEndTs(now);
        return {end - 2 * Week, end};
    }
    TournamentTime clock;
    FromJson(clock, _levelClock);
    int64_t end = clock.GetEndTs(now);
    return {end - (clock.Index == 2 ? 3 : 2) * Day, end};
}

Period Calendar::LastEnded(Tournament tournament, int64_t now) const
{
    Period latest = Latest(tournament, now);
    return latest.HasEnded(now) ? latest : Latest(tournament, latest.Start - 1);
}
}  // namespace Server
