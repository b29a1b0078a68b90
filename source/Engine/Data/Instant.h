#pragma once
#include "Engine/Data/Fields.h"
#include <chrono>

// A moment in UTC; in JSON a text such as "2024-05-01T10:20:30.5Z".
using Instant = std::chrono::sys_time<std::chrono::milliseconds>;

std::string ToIso(Instant time);
std::optional<Instant> FromIso(std::string_view text);  // with any offset; without one it is UTC

template <> struct FieldRules<Instant>
{
    static void Read(Instant& to, const Json& json, Reading& reading, FieldRule rule);
    static void Write(const Instant& value, JsonWriter& writer, FieldRule rule);
    static void Copy(Instant& to, const Instant& from, const Copying&);
};
