#pragma once
#include "Engine/Base/Clock.h"
#include "Framework/Network/Response.h"
#include <cstdint>

// The game server's clock: limits and offers do not follow the device's. Before the first answer it is the device's.
struct IOnlineTime
{
    static constexpr int64_t Tolerance = 60;  // seconds: it is known only roughly

    virtual UtcTime UtcNow() const = 0;
    virtual LocalTime Now() const = 0;          // in the device's zone
    virtual std::string NowOffset() const = 0;  // the same with the zone: "2024-05-01T10:20:30+03:30"
    int64_t UtcNowOffset() const { return UnixSeconds(UtcNow()); }

    // The end of a pause that never lasts longer than so many seconds. If it lies further ahead, the pause began before
    // the clock was set back, and is over.
    int64_t EndOfPause(int64_t end, int64_t longest) const
    {
        return end > UtcNowOffset() + longest + Tolerance ? 0 : end;
    }

    // A time of the device as the server would have told it.
    virtual UtcTime GetSyncedTime(UtcTime time) const = 0;
    virtual LocalTime GetSyncedTime(LocalTime time) const = 0;
    virtual Task<Response> SyncTime() = 0;  // asks the server now; every other answer sets the clock too

    static constexpr int32_t ConvertToUnixTimeHours(int64_t seconds) { return int32_t(seconds / 3600); }
    static constexpr int64_t ConvertToUnixTimeSeconds(int64_t hours) { return hours * 3600; }

protected:
    ~IOnlineTime() = default;
};
