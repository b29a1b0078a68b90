#include "Common/Analytics/EventFile.h"
#include "Engine/Base/Log.h"
#include <fstream>

Task<std::string> EventFile::CheckAndFixDependencies() { co_return ""; }

void EventFile::SetUserProperty(const std::string& name, const std::string& value) { Append("property", name, value); }
void EventFile::LogEvent(const std::string& name, const Json::Object& parameters)
{
    Append("analytics", name, parameters);
}
void EventFile::Measure(const std::string& name, const Json::Object& values) { Append("measurement", name, values); }
void EventFile::Attribute(const std::string& token) { Append("attribution", token, nullptr); }

void EventFile::Append(const char* service, const std::string& name, Json values)
{
    // The lines before the newest megabyte are kept in one older file, so the folder does not grow for ever.
    constexpr uintmax_t MostBytes = 1 << 20;
    std::error_code absent;
    if (std::filesystem::file_size(_file, absent) > MostBytes && !absent)
        std::filesystem::rename(_file, Path(_file) += ".old", absent);

    const Json line = Json::Object{
        {"time", Clock::ToIso(_clock->Utc())}, {"service", service}, {"name", name}, {"values", std::move(values)}};
    std::ofstream out(_file, std::ios::app);
    out << line.Text() << '\n' << std::flush;
    if (!out && !std::exchange(_hasFailed, true)) Log::Warning("Events cannot be written to {0}", _file.string());
}
