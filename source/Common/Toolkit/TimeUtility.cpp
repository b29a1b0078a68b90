#include "Common/Toolkit/TimeUtility.h"
#include "Engine/Base/Format.h"

std::string TimeUtility::GetTimeString(int64_t seconds, bool showSeconds) const
{
    seconds = std::max<int64_t>(seconds, 0);
    int64_t days = seconds / 86400, hours = seconds / 3600 % 24, minutes = seconds / 60 % 60;
    if (days >= 1) return Count("DayCountTitle", days) + " " + (hours >= 1 ? Count("HourCountTitle", hours) : "");
    if (showSeconds)
        return hours < 1 ? Format("{0:00}:{1:00}", minutes, seconds % 60)
                         : Format("{0:00}:{1:00}:{2:00}", hours, minutes, seconds % 60);
    return (hours < 1 ? "" : Count("HourCountTitle", hours) + " ") + Count("MinuteCountTitle", minutes);
}

std::string TimeUtility::Count(std::string_view key, int64_t number) const
{
    return _dynamicTexts.GetText(key, int(number));
}
