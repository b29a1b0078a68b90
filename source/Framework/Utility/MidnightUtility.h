#pragma once
#include <chrono>

class MidnightUtility
{
public:
    // Unix seconds of the coming midnight on the device's clock, for the online time in the device's zone.
    static int64_t GetMidNight(std::chrono::local_seconds onlineNow);
};
