#pragma once
#include <chrono>
#include <optional>
#include <string>
#include <string_view>

using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;
using UtcTime = std::chrono::sys_time<Ticks>;
using LocalTime = std::chrono::local_time<Ticks>;  // what the device's own calendar shows

inline int64_t UnixSeconds(UtcTime time)
{
    return std::chrono::floor<std::chrono::seconds>(time).time_since_epoch().count();
}

struct TimeZone
{
    std::chrono::seconds Base{};   // east of UTC, daylight saving left out
    std::chrono::seconds Extra{};  // what daylight saving adds, from and until:
    UtcTime From{}, Until{};
};

// The device's calendar, a service. Limits and pauses use the frame loop instead.
class Clock
{
public:
    UtcTime Utc() const;
    LocalTime Local() const { return ToLocal(Utc()); }
    LocalTime ToLocal(UtcTime time) const { return LocalTime(time.time_since_epoch() + OffsetAt(time)); }
    UtcTime ToUtc(LocalTime time) const;  // of an hour that comes twice the first, of one left out the next

    std::chrono::seconds OffsetAt(UtcTime time) const;  // east of UTC, daylight saving included
    std::chrono::seconds BaseOffset() const;            // without it

    void Set(UtcTime now) { _now = now; }  // stands there: for tests
    void Set(TimeZone zone) { _zone = zone; }

    // "2024-05-01T10:20:30.25+03:30": "Z" for UTC, the offset for a local time. Read without either it is a local time.
    static std::string ToIso(UtcTime time);
    std::string ToIso(LocalTime time) const;
    std::optional<UtcTime> ReadIso(std::string_view text) const;

    // "Wed, 01 May 2024 06:50:30 GMT"
    static std::string ToHttp(UtcTime time);
    static std::optional<UtcTime> ReadHttp(std::string_view text);

private:
    std::optional<UtcTime> _now;
    std::optional<TimeZone> _zone;
};
