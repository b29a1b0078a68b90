#include "Engine/Data/Instant.h"
#include "Engine/Base/Clock.h"

std::string ToIso(Instant time) { return Clock::ToIso(time); }

std::optional<Instant> FromIso(std::string_view text)
{
    Clock utc;
    utc.Set(TimeZone{});  // for times without an offset
    auto time = utc.ReadIso(text);
    return time ? std::optional(std::chrono::floor<std::chrono::milliseconds>(*time)) : std::nullopt;
}

void FieldRules<Instant>::Read(Instant& to, const Json& json, Reading& reading, FieldRule)
{
    auto time = json.IsNull() ? Instant() : FromIso(json.AsText());
    if (!time) reading.Fail("a date such as 2024-05-01T10:20:30Z is needed");
    to = *time;
}
void FieldRules<Instant>::Write(const Instant& value, JsonWriter& writer, FieldRule) { writer.Text(ToIso(value)); }
void FieldRules<Instant>::Copy(Instant& to, const Instant& from, const Copying&) { to = from; }
