#pragma once
#include "Framework/Tournament/TournamentTimes.h"
#include <optional>

class Assets;

namespace Server
{
enum class Tournament { Level, TeamChest, TeamBattle, League };

struct Period
{
    int64_t Start = 0, End = 0;  // the end is no longer part of it

    bool IsRunning(int64_t now) const { return Start <= now && now < End; }
    bool HasEnded(int64_t now) const { return End <= now; }
};

// When the tournaments run, counted from the same authored clocks as in the game.
class Calendar
{
public:
    explicit Calendar(const Assets& assets);

    Period Latest(Tournament tournament, int64_t now);  // the one that runs; between two, the one just ended
    // The weekly one that a win counts for, if any. Made in time, but without a network, it counts until the next
    // begins.
    std::optional<Period> OfWin(Tournament tournament, int64_t now, int64_t madeAt);
    Period LastEnded(Tournament tournament, int64_t now);
    int32_t LeagueUnlockLevel() const { return _league.UnlockLevel(); }

private:
    TournamentTime _level;
    RoyalLeagueTime _league;
    WeeklyPeriod _teamChest, _teamBattle;
};
}  // namespace Server
