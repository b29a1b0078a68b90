#pragma once
#include <string>

// Events for the operator's statistics, sent without waiting. Start times are game seconds.
class IAnalyticsManager
{
public:
    virtual ~IAnalyticsManager() = default;
    virtual void SendLevelStart(const std::string& levelType, int levelNo) = 0;
    virtual void SendLevelFinish(const std::string& /*levelType*/, int /*levelNo*/, float /*startTime*/) {}
    virtual void SendLevelFailed(
        const std::string& /*levelType*/, int /*levelNo*/, const std::string& /*reason*/, float /*startTime*/)
    {}
};
