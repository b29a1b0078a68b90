#pragma once
#include <string>

// Events for the operator's statistics, sent without waiting.
class IAnalyticsManager
{
public:
    virtual ~IAnalyticsManager() = default;
    virtual void SendLevelStart(const std::string& levelType, int levelNo) = 0;
};
