#include "Common/Toolkit/IranianCalendar.h"

// Leap years come every fourth year, and once in a cycle only the fifth. This agrees with the sky for centuries.
constexpr int YearsOfCycle = 33, DaysOfCycle = 33 * 365 + 8;

static int DaysOfYear(int yearOfCycle) { return (25 * yearOfCycle + 11) % YearsOfCycle < 8 ? 366 : 365; }

IranianDate IranianDate::Of(std::chrono::local_days day)
{
    using namespace std::chrono;
    using Cycles = duration<int, std::ratio_multiply<std::ratio<DaysOfCycle>, days::period>>;
    constexpr local_days CycleBegins{2007y / March / 21};
    constexpr int FirstYear = 1386;
    const Cycles cycle = floor<Cycles>(day - CycleBegins);
    int dayOfYear = int((day - CycleBegins - cycle).count()), yearOfCycle = 0;
    for (; dayOfYear >= DaysOfYear(yearOfCycle); ++yearOfCycle) dayOfYear -= DaysOfYear(yearOfCycle);
    const int year = FirstYear + cycle.count() * YearsOfCycle + yearOfCycle;

    constexpr int DaysOfFirstHalf = 6 * 31;
    if (dayOfYear < DaysOfFirstHalf) return {year, dayOfYear / 31 + 1, dayOfYear % 31 + 1};
    dayOfYear -= DaysOfFirstHalf;
    return {year, dayOfYear / 30 + 7, dayOfYear % 30 + 1};
}
