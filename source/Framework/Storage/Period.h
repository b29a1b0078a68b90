#pragma once
#include "Framework/Utility/AddCapped.h"
#include <cstdint>

// Times are Unix seconds. Any stored value may come from outside, so nothing here counts period by period or overflows.
constexpr int64_t Day = 86400;
constexpr int64_t Week = 7 * Day;

// The time moved on by whole periods until it lies after now.
constexpr int64_t NextAfter(int64_t time, int64_t now, int64_t period)
{
    if (now < time) return time;
    uint64_t since = uint64_t(now) - uint64_t(time);
    return AddCapped(now, period - int64_t(since % uint64_t(period)));
}

// Something that runs for a while once a week.
struct WeeklyPeriod
{
    int64_t StartTs = 0, EndTs = 0;  // of the first run

    int64_t GetStartTs(int64_t now) const { return NextAfter(StartTs, now, Week); }
    int64_t GetEndTs(int64_t now) const { return NextAfter(EndTs, now, Week); }
    // Of the run that is on, else of the last one, which lies in the past.
    int64_t GetCurrentTournamentEndTs(int64_t now) const
    {
        int64_t start = GetStartTs(now), end = GetEndTs(now);
        return end > start ? AddCapped(end, -Week) : end;
    }
};
