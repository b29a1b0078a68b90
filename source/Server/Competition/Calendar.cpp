#include "Server/Competition/Calendar.h"
#include "Engine/Data/Assets.h"
#include "Framework/Utility/LastLevel.h"

namespace Server
{
static WeeklyPeriod FirstWeekOf(const Json& clock) { return {clock["StartTs"].AsWhole(), clock["EndTs"].AsWhole()}; }

static Period LatestOf(WeeklyPeriod weekly, int64_t now)
{
    int64_t length = weekly.EndTs - weekly.StartTs, end = weekly.GetCurrentTournamentEndTs(now);
    return {end - length, end};
}

Calendar::Calendar(const Assets& assets)
    : _teamChest(FirstWeekOf(assets.ReadJson("definitions/in_team_tournament_time"))),
      _teamBattle(FirstWeekOf(assets.ReadJson("definitions/teams_tournament_time")))
{
    FromJson(_level, assets.ReadJson("definitions/tournament_time"));
    FromJson(_league, WithLastLevel(assets.ReadJson("definitions/royal_league_time"), assets));
}

Period Calendar::Latest(Tournament tournament, int64_t now)
{
    if (tournament == Tournament::TeamChest) return LatestOf(_teamChest, now);
    if (tournament == Tournament::TeamBattle) return LatestOf(_teamBattle, now);
    if (tournament == Tournament::League)
    {
        const int64_t end = _league.GetEndTs(now);
        return {end - 2 * Week, end};
    }
    const int64_t end = _level.GetEndTs(now);
    return {end - (_level.Index == 2 ? 3 : 2) * Day, end};
}

std::optional<Period> Calendar::OfWin(Tournament tournament, int64_t now, int64_t madeAt)
{
    const Period latest = Latest(tournament, now);
    if (latest.IsRunning(now) || latest.IsRunning(madeAt)) return latest;
    return std::nullopt;
}

Period Calendar::LastEnded(Tournament tournament, int64_t now)
{
    Period latest = Latest(tournament, now);
    return latest.HasEnded(now) ? latest : Latest(tournament, latest.Start - 1);
}
}  // namespace Server
