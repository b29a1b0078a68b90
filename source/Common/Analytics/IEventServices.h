#pragma once
#include "Engine/Data/Json.h"
#include "Engine/Tasks/Task.h"

// The three outside services that count what players do.
class IEventServices
{
public:
    virtual Task<std::string> CheckAndFixDependencies() = 0;  // what is missing; empty when they are available

    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
    virtual void LogEvent(const std::string& name, const Json::Object& parameters) = 0;  // to the analytics service
    virtual void Measure(const std::string& name, const Json::Object& values) = 0;       // to the measurement service
    virtual void Attribute(const std::string& token) = 0;                                // to the attribution service

protected:
    ~IEventServices() = default;
};
