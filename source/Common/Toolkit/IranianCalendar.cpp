#include "Common/Toolkit/IranianCalendar.h"

// Leap years come every fourth year, and once in a cycle only the fifth. This agrees with the sky for centuries.
constexpr int YearsOfCycle = 33, DaysOfCycle = 33 * 365 + 8;

static int DaysOfYear(int yearOfCycle) { return (25 * yearOfCycle + 11) % YearsOfCycle < 8 ? 366 : 365; }

IranianDate IranianDate::Of(std::chrono::local_days day)
{
    using namespace std::chrono;
    constexpr local_days CycleBegins{2007y / March / 21};
    const int days = int((day - CycleBegins).count()) % DaysOfCycle;
    int dayOfYear = days < 0 ? days + DaysOfCycle : days;
    for (int year = 0; dayOfYear >= DaysOfYear(year); ++year) dayOfYear -= DaysOfYear(year);

    constexpr int DaysOfFirstHalf = 6 * 31;
    if (dayOfYear < DaysOfFirstHalf) return {dayOfYear / 31 + 1, dayOfYear % 31 + 1};
    dayOfYear -= DaysOfFirstHalf;
    return {dayOfYear / 30 + 7, dayOfYear % 30 + 1};
}
