#pragma once
#include <chrono>

// A day of the solar calendar that Persian dates are written in. Its year begins with spring: six months of 31 days,
// then months of 30, the last of which has 29 unless it is a leap year.
struct IranianDate
{
    int Year = 1, Month = 1, Day = 1;

    static IranianDate Of(std::chrono::local_days day);
};
