#include "Framework/Utility/CalendarText.h"
#include "Engine/Base/Format.h"
#include <cstdio>

using namespace std::chrono;

std::string ToCalendarText(LocalTime time)
{
    const auto day = floor<days>(time);
    const year_month_day date(day);
    const hh_mm_ss clock(floor<seconds>(time - day));
    return Format("{0:00}/{1:00}/{2:0000} {3:00}:{4:00}:{5:00}", unsigned(date.month()), unsigned(date.day()),
        int(date.year()), clock.hours().count(), clock.minutes().count(), clock.seconds().count());
}

std::optional<LocalTime> FromCalendarText(const std::string& text)
{
    int months = 0, dayOfMonth = 0, years = 0, hour = 0, minute = 0, second = 0;
    const int read =
        std::sscanf(text.c_str(), "%2d/%2d/%4d %2d:%2d:%2d", &months, &dayOfMonth, &years, &hour, &minute, &second);
    const year_month_day date = year(years) / months / dayOfMonth;
    if (read != 6 || !date.ok()) return std::nullopt;
    return local_days(date) + hours(hour) + minutes(minute) + seconds(second);
}
