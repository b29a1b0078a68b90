#pragma once
#include <cstdint>

// One run of a tournament, in Unix seconds.
struct TournamentPeriod
{
    int64_t Start = 0, End = 0;

    bool IsRunning(int64_t now) const { return Start < now && now < End; }
    bool IsOutside(int64_t now) const { return now < Start || End < now; }  // its first and last second are neither
};
