/*
 * Finds the next local midnight; a time exactly at midnight gives the one a day later.
 */
#include "Framework/Utility/MidnightUtility.h"
#include "Engine/Base/Clock.h"

int64_t MidnightUtility::GetMidNight(const Clock& clock, int64_t onlineNow)
{
    using namespace std::chrono;
    // The day is added in local time, before the conversion, so a day of 23 or 25 hours still ends
    // at midnight.
    const local_days tomorrow = floor<days>(clock.ToLocal(sys_seconds(seconds(onlineNow)))) + days(1);
    return UnixSeconds(clock.ToUtc(tomorrow));
}
