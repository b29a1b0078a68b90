#pragma once
#include <cstdint>

// The game server's clock: limits and offers do not follow the device's.
struct IOnlineTime
{
    virtual int64_t UtcNowOffset() const = 0;  // Unix seconds
    static constexpr int64_t ConvertToUnixTimeSeconds(int64_t hours) { return hours * 3600; }

protected:
    ~IOnlineTime() = default;
};
