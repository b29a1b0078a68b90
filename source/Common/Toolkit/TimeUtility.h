#pragma once
#include "Common/Text/DynamicTexts.h"

// Texts of remaining times, for the timers of events, offers and lives. A service.
class TimeUtility
{
public:
    explicit TimeUtility(const DynamicTexts& dynamicTexts) : _dynamicTexts(dynamicTexts) {}

    // "59:59" or "01:02:03"; without seconds, and from a day on, in words.
    // Language::Digits makes them the language's own.
    std::string GetTimeString(int64_t seconds, bool showSeconds) const;

private:
    std::string Count(std::string_view key, int64_t number) const;
    const DynamicTexts& _dynamicTexts;
};
