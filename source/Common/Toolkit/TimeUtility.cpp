#include "Common/Toolkit/TimeUtility.h"
#include "Common/Toolkit/IranianCalendar.h"
#include "Engine/Base/Format.h"

#include <sstream>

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

std::string TimeUtility::GetDateString(LocalTime time) const
{
    const auto date = std::chrono::floor<std::chrono::days>(time);
    const std::chrono::year_month_day gregorian(date);
    int month = int(unsigned(gregorian.month())), day = int(unsigned(gregorian.day()));
    if (_language->Code() == "fa")
    {
        const IranianDate own = IranianDate::Of(date);
        month = own.Month;
        day = own.Day;
    }
    std::istringstream names(_dynamicTexts->GetText("MonthNames"));
    std::string name;
    for (int i = 0; i < month; ++i) names >> name;
    return _language->Digits(Format("{0:00}", day)) + " " + name;
}

std::string TimeUtility::GetMonthString(LocalTime time) const
{
    const auto date = std::chrono::floor<std::chrono::days>(time);
    const std::chrono::year_month_day gregorian(date);
    const IranianDate own = IranianDate::Of(date);
    return _language->Code() == "fa" ? Format("{0:0000}/{1:00}", own.Year, own.Month)
                                     : Format("{0:0000}/{1:00}", int(gregorian.year()), unsigned(gregorian.month()));
}

std::string TimeUtility::Count(std::string_view key, int64_t number) const
{
    return _dynamicTexts->GetText(key, int(number));
}
