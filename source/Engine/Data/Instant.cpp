#include "Engine/Data/Instant.h"
#include "Engine/Base/Format.h"

using namespace std::chrono;

std::string ToIso(Instant time)
{
    auto day = floor<days>(time);
    year_month_day date(day);
    hh_mm_ss clock(time - day);
    std::string text = Format("{0:0000}-{1:00}-{2:00}T{3:00}:{4:00}:{5:00}", int(date.year()), unsigned(date.month()),
        unsigned(date.day()), clock.hours().count(), clock.minutes().count(), clock.seconds().count());
    if (int ms = int(clock.subseconds().count())) text += Format("{0:.###}", ms / 1000.0);
    return text + "Z";
}

std::optional<Instant> FromIso(std::string_view text)
{
    size_t at = 0;
    bool good = true;
    auto number = [&](size_t digits) {
        int value = 0;
        for (; digits-- > 0; ++at)
        {
            good = good && at < text.size() && text[at] >= '0' && text[at] <= '9';
            if (good) value = value * 10 + text[at] - '0';
        }
        return value;
    };
    auto sign = [&](std::string_view any) {
        good = good && at < text.size() && any.find(text[at]) != any.npos;
        return good ? text[at++] : '\0';
    };
    auto rest = [&] { return good && at < text.size() ? text[at] : '\0'; };

    int y = number(4);
    sign("-");
    int m = number(2);
    sign("-");
    year_month_day date = year(y) / m / number(2);
    if (!good || !date.ok()) return std::nullopt;
    Instant time = sys_days(date);
    if (at == text.size()) return time;

    sign("T ");
    int h = number(2);
    sign(":");
    int min = number(2);
    int s = 0, ms = 0;
    if (rest() == ':')
    {
        ++at;
        s = number(2);
    }
    if (rest() == '.')
        for (int place = 100; ++at, rest() >= '0' && rest() <= '9'; place /= 10) ms += (text[at] - '0') * place;
    if (!good || h > 23 || min > 59 || s > 60) return std::nullopt;
    time += hours(h) + minutes(min) + seconds(s) + milliseconds(ms);
    if (at == text.size()) return time;

    char zone = sign("Z+-");
    if (zone != 'Z')
    {
        int away = number(2) * 60;
        if (rest() == ':') ++at;
        if (at < text.size()) away += number(2);
        time -= minutes(zone == '-' ? -away : away);
    }
    return good && at == text.size() ? std::optional(time) : std::nullopt;
}

void FieldRules<Instant>::Read(Instant& to, const Json& json, Reading& reading, FieldRule)
{
    auto time = json.IsNull() ? Instant() : FromIso(json.AsText());
    if (!time) reading.Fail("a date such as 2024-05-01T10:20:30Z is needed");
    to = *time;
}
void FieldRules<Instant>::Write(const Instant& value, JsonWriter& writer, FieldRule) { writer.Text(ToIso(value)); }
void FieldRules<Instant>::Copy(Instant& to, const Instant& from, Copying&) { to = from; }
