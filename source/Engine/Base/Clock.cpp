#include "Engine/Base/Clock.h"
#include "Engine/Base/Format.h"
#include <ctime>

using namespace std::chrono;

namespace
{

constexpr std::string_view Months = "JanFebMarAprMayJunJulAugSepOctNovDec";
constexpr std::string_view Days = "SunMonTueWedThuFriSat";

tm DeviceTime(UtcTime time)
{
    const time_t seconds = UnixSeconds(time);
    tm parts{};
    localtime_r(&seconds, &parts);
    return parts;
}

// Reads a text from its front; after the first thing that is not there it has failed for good.
class Scanner
{
public:
    explicit Scanner(std::string_view text) : _text(text) {}

    bool Take(std::string_view expected)
    {
        if (!_text.starts_with(expected)) return false;
        _text.remove_prefix(expected.size());
        return true;
    }
    void Need(std::string_view expected)
    {
        if (!Take(expected)) HasFailed = true;
    }
    int Digits(size_t count)
    {
        int number = 0;
        for (size_t i = 0; i < count; ++i)
        {
            if (i >= _text.size() || _text[i] < '0' || _text[i] > '9')
            {
                HasFailed = true;
                return 0;
            }
            number = number * 10 + (_text[i] - '0');
        }
        _text.remove_prefix(count);
        return number;
    }
    Ticks Fraction()
    {
        Ticks fraction{}, unit = std::chrono::seconds(1);
        for (; !_text.empty() && _text[0] >= '0' && _text[0] <= '9'; _text.remove_prefix(1))
            fraction += (unit /= 10) * (_text[0] - '0');
        return fraction;
    }
    int OneOf(std::string_view names)  // of three letters each
    {
        size_t place = _text.size() < 3 ? names.npos : names.find(_text.substr(0, 3));
        if (place == names.npos || place % 3)
        {
            HasFailed = true;
            return 0;
        }
        _text.remove_prefix(3);
        return int(place / 3);
    }
    bool IsAtEnd() const { return _text.empty(); }

    bool HasFailed = false;

private:
    std::string_view _text;
};

struct DateParts
{
    int Year = 1970, Month = 1, Day = 1, Hour = 0, Minute = 0, Second = 0;

    std::optional<Ticks> SinceEpoch() const
    {
        year_month_day date{year(Year), month(unsigned(Month)), day(unsigned(Day))};
        if (!date.ok() || Hour > 23 || Minute > 59 || Second > 60) return {};
        return Ticks(sys_days(date).time_since_epoch() + hours(Hour) + minutes(Minute) + std::chrono::seconds(Second));
    }
};

std::string IsoText(Ticks sinceEpoch)
{
    UtcTime time(sinceEpoch);
    auto date = floor<days>(time);
    year_month_day parts(date);
    hh_mm_ss<Ticks> clock(time - date);
    std::string text = Format("{0:0000}-{1:00}-{2:00}T{3:00}:{4:00}:{5:00}", int(parts.year()), unsigned(parts.month()),
        unsigned(parts.day()), clock.hours().count(), clock.minutes().count(), clock.seconds().count());
    if (clock.subseconds().count() == 0) return text;
    text += Format(".{0:0000000}", clock.subseconds().count());
    return text.erase(text.find_last_not_of('0') + 1);
}

}  // namespace

UtcTime Clock::Utc() const { return _now ? *_now : time_point_cast<Ticks>(system_clock::now()); }

std::chrono::seconds Clock::OffsetAt(UtcTime time) const
{
    if (!_zone) return std::chrono::seconds(DeviceTime(time).tm_gmtoff);
    return _zone->Base + (time >= _zone->From && time < _zone->Until ? _zone->Extra : std::chrono::seconds());
}

std::chrono::seconds Clock::BaseOffset() const
{
    if (_zone) return _zone->Base;
    for (int month = 0; month < 12; ++month)  // some month of the year knows no daylight saving
        if (tm parts = DeviceTime(Utc() + days(30) * month); parts.tm_isdst <= 0)
            return std::chrono::seconds(parts.tm_gmtoff);
    return OffsetAt(Utc());
}

UtcTime Clock::ToUtc(LocalTime time) const
{
    UtcTime asUtc(time.time_since_epoch());
    auto before = OffsetAt(asUtc - days(1)), after = OffsetAt(asUtc + days(1));
    for (auto offset : {before, after})
        if (OffsetAt(asUtc - offset) == offset) return asUtc - offset;
    return asUtc - before;  // left out when clocks went forward: as if they had not
}

std::string Clock::ToIso(UtcTime time) { return IsoText(time.time_since_epoch()) + "Z"; }

std::string Clock::ToIso(LocalTime time) const
{
    auto offset = duration_cast<minutes>(OffsetAt(ToUtc(time))).count();
    return IsoText(time.time_since_epoch()) +
           Format("{0}{1:00}:{2:00}", offset < 0 ? "-" : "+", std::abs(offset) / 60, std::abs(offset) % 60);
}

std::optional<UtcTime> Clock::ReadIso(std::string_view text) const
{
    Scanner scan(text);
    DateParts at;
    at.Year = scan.Digits(4), scan.Need("-"), at.Month = scan.Digits(2), scan.Need("-"), at.Day = scan.Digits(2);
    Ticks fraction{};
    if (scan.Take("T") || scan.Take(" "))
    {
        at.Hour = scan.Digits(2), scan.Need(":"), at.Minute = scan.Digits(2);
        if (scan.Take(":")) at.Second = scan.Digits(2);
        if (scan.Take(".")) fraction = scan.Fraction();
    }
    std::optional<minutes> offset;
    if (scan.Take("Z")) offset = minutes(0);
    else if (int sign = scan.Take("+") ? 1 : scan.Take("-") ? -1 : 0)
    {
        int hour = scan.Digits(2);
        scan.Take(":");
        offset = sign * minutes(hour * 60 + (scan.IsAtEnd() ? 0 : scan.Digits(2)));
    }
    auto written = at.SinceEpoch();
    if (scan.HasFailed || !scan.IsAtEnd() || !written) return {};
    return offset ? UtcTime(*written + fraction - *offset) : ToUtc(LocalTime(*written + fraction));
}

std::string Clock::ToHttp(UtcTime time)
{
    auto date = floor<days>(time);
    year_month_day parts(date);
    hh_mm_ss clock(floor<std::chrono::seconds>(time - date));
    return Format("{0}, {1:00} {2} {3:0000} {4:00}:{5:00}:{6:00} GMT", Days.substr(3 * weekday(date).c_encoding(), 3),
        unsigned(parts.day()), Months.substr(3 * (unsigned(parts.month()) - 1), 3), int(parts.year()),
        clock.hours().count(), clock.minutes().count(), clock.seconds().count());
}

std::optional<UtcTime> Clock::ReadHttp(std::string_view text)
{
    Scanner scan(text);
    DateParts at;
    scan.OneOf(Days), scan.Need(", ");
    at.Day = scan.Digits(2), scan.Need(" "), at.Month = scan.OneOf(Months) + 1, scan.Need(" "),
    at.Year = scan.Digits(4), scan.Need(" ");
    at.Hour = scan.Digits(2), scan.Need(":"), at.Minute = scan.Digits(2), scan.Need(":"), at.Second = scan.Digits(2),
    scan.Need(" GMT");
    auto written = at.SinceEpoch();
    if (scan.HasFailed || !scan.IsAtEnd() || !written) return {};
    return UtcTime(*written);
}
