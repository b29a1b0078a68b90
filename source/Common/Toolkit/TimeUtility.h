#pragma once
#include "Common/Text/DynamicTexts.h"
#include "Engine/Base/Clock.h"
#include "Engine/Services/Service.h"

// Texts of dates, and of remaining times for the timers of events, offers and lives. A service.
class TimeUtility
{
public:
    // "59:59" or "01:02:03"; without seconds, and from a day on, in words.
    // Language::Digits makes them the language's own.
    std::string GetTimeString(int64_t seconds, bool showSeconds) const;
    std::string GetDateString(LocalTime time) const;   // "01 May", in Persian by the calendar of its own
    std::string GetMonthString(LocalTime time) const;  // "2024/05", by the same

private:
    std::string Count(std::string_view key, int64_t number) const;
    Service<const DynamicTexts> _dynamicTexts;
    Service<const Language> _language;
};
