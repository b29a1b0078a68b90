#pragma once
#include "Engine/Data/Json.h"
#include "Framework/Storage/Period.h"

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

    Period Latest(Tournament tournament, int64_t now) const;  // the one that runs; between two, the one just ended
    Period LastEnded(Tournament tournament, int64_t now) const;
    int32_t LeagueUnlockLevel() const { return _leagueUnlockLevel; }

private:
    Json _levelClock, _leagueClock;
    WeeklyPeriod _teamChest, _teamBattle;
    int32_t _leagueUnlockLevel;
};
}  // namespace Server
