#include "Engine/Base/Clock.h"
#include <gtest/gtest.h>

using namespace std::chrono;

TEST(Clock, ReadsAndWritesDates)
{
    Clock clock;
    clock.Set(TimeZone{.Base = minutes(210)});
    UtcTime time = sys_days(2024y / 5 / 1) + hours(6) + minutes(50) + seconds(30);
    EXPECT_EQ(Clock::ToIso(time + milliseconds(250)), "2024-05-01T06:50:30.25Z");
    EXPECT_EQ(clock.ToIso(clock.ToLocal(time)), "2024-05-01T10:20:30+03:30");
    for (const char* text : {"2024-05-01T06:50:30Z", "2024-05-01T10:20:30+03:30", "2024-05-01T10:20:30.0000000",
             "2024-04-30 22:50:30-0800"})
        EXPECT_EQ(clock.ReadIso(text), time) << text;
    for (const char* text : {"", "2024-02-30", "2024-05-01T25:00:00Z", "2024-05-01T06:50:30Zulu", "1 May"})
        EXPECT_FALSE(clock.ReadIso(text)) << text;

    EXPECT_EQ(Clock::ToHttp(time), "Wed, 01 May 2024 06:50:30 GMT");
    EXPECT_EQ(Clock::ReadHttp("Wed, 01 May 2024 06:50:30 GMT"), time);
    EXPECT_FALSE(Clock::ReadHttp("Wed, 01 Mai 2024 06:50:30 GMT"));
    EXPECT_EQ(Clock::ToIso(sys_days(1969y / 12 / 31) + hours(23)), "1969-12-31T23:00:00Z");
}

TEST(Clock, KnowsDaylightSaving)
{
    Clock clock;
    UtcTime from = sys_days(2024y / 3 / 31) + hours(1), until = sys_days(2024y / 10 / 27) + hours(1);
    clock.Set(TimeZone{hours(1), hours(1), from, until});
    clock.Set(sys_days(2024y / 7 / 1));
    EXPECT_EQ(clock.Local(), local_days(2024y / 7 / 1) + hours(2));
    EXPECT_EQ(clock.BaseOffset(), hours(1));
    EXPECT_EQ(clock.ToUtc(local_days(2024y / 3 / 31) + minutes(150)), from + minutes(30));  // 2:30 is left out: 3:30
    EXPECT_EQ(
        clock.ToUtc(local_days(2024y / 10 / 27) + minutes(150)), until - minutes(30));  // 2:30 comes twice: the first
    for (UtcTime time = from - hours(3); time < from + hours(3); time += minutes(30))
        EXPECT_EQ(clock.ToUtc(clock.ToLocal(time)), time);
}
