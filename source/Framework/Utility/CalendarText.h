#pragma once
#include "Engine/Base/Clock.h"

// How preferences keep a date of the device's calendar, in every language: "05/31/2024 18:02:09".
std::string ToCalendarText(LocalTime time);
std::optional<LocalTime> FromCalendarText(const std::string& text);  // none when it is no date
