#pragma once
#include <cstdint>

class Clock;

class MidnightUtility
{
public:
    // The midnight that follows the server's time in the device's time zone. Both are Unix seconds.
    static int64_t GetMidNight(const Clock& clock, int64_t onlineNow);
};
