#pragma once
#include "Common/Analytics/IEventServices.h"
#include "Engine/Base/Clock.h"
#include "Engine/Data/Files.h"
#include "Engine/Services/Service.h"

// Stands in for the outside services: each event becomes a line of JSON in the data folder, and goes nowhere else.
class EventFile : public Object, public IEventServices
{
public:
    static constexpr const char* Name = "analytics-not-sent.jsonl";

    Task<std::string> CheckAndFixDependencies() override;
    void SetUserProperty(const std::string& name, const std::string& value) override;
    void LogEvent(const std::string& name, const Json::Object& parameters) override;
    void Measure(const std::string& name, const Json::Object& values) override;
    void Attribute(const std::string& token) override;

private:
    void Append(const char* service, const std::string& name, Json values);

    Service<const Files> _files;
    Service<const Clock> _clock;
    Path _file = _files->Data() / Name;
    bool _hasFailed = false;  // it is said once
};
