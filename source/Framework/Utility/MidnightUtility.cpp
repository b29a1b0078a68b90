#include "Framework/Utility/MidnightUtility.h"
#include <ctime>

int64_t MidnightUtility::GetMidNight(std::chrono::local_seconds onlineNow)
{
    using namespace std::chrono;
    year_month_day tomorrow(floor<days>(onlineNow) + days(1));
    std::tm midnight{};
    midnight.tm_year = int(tomorrow.year()) - 1900;
    midnight.tm_mon = int(unsigned(tomorrow.month())) - 1;
    midnight.tm_mday = int(unsigned(tomorrow.day()));
    midnight.tm_isdst = -1;  // as the zone has it on that day
    return std::mktime(&midnight);
}
